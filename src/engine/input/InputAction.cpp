#include "engine/input/InputAction.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/input/InputActionAsset.h"
#include "engine/input/InputActionLoop.h"

namespace Engine {

InputAction::InputAction(InputActionAsset& asset, Definition definition)
    : _definition(std::move(definition))
    , _asset(asset)
    , _order(Part<InputActionLoop>().NextOrder()) {}

void InputAction::Switch(bool isEnabled, bool isResting) {
    _isEnabled = isEnabled;
    _isResting = isResting;
    const bool listens = isEnabled && !isResting;
    if (listens == IsListening())
        return;
    if (listens)
        Begin();
    else
        End();
}

void InputAction::Begin() {
    _controls = BoundControls::Find(_definition.Bindings, _asset->Filter());
    _phase = InputActionPhase::Waiting;
    _isToBeChecked = _definition.ChecksInitialState || Type() == InputActionType::Value;
    _isHeldSinceBefore = Type() == InputActionType::Button && !_isToBeChecked && Strongest();
    Part<InputActionLoop>().Add(*this);
}

void InputAction::End() {
    Part<InputActionLoop>().Remove(*this);
    if (_phase == InputActionPhase::Waiting)
        _phase = InputActionPhase::Disabled;
    else
        Cancel(InputActionPhase::Disabled);
}

float InputAction::Value() const {
    return _isVector ? Length(_vector) : _vector.x;
}

void InputAction::Hear(const InputControl& control) {
    const auto bound =
        std::ranges::find_if(_controls, [&](const BoundControls& controls) { return controls.Has(control); });
    if (bound == _controls.end())
        return;
    if (PassesThrough()) {
        PassOn(*bound, &control);
        return;
    }
    const BoundControls* const strongest = Strongest();
    if (_isHeldSinceBefore)
        _isHeldSinceBefore = strongest != nullptr;
    else if (strongest)
        Push(*strongest);
    else
        Release();
}

void InputAction::CheckState() {
    if (!std::exchange(_isToBeChecked, false) || _phase != InputActionPhase::Waiting)
        return;
    const BoundControls* const strongest = Strongest();
    if (strongest && PassesThrough())
        PassOn(*strongest, strongest->Read().Control);
    else if (strongest)
        Push(*strongest);
}

void InputAction::PassOn(const BoundControls& bound, const InputControl* control) {
    Take(bound);
    _phase = _control ? InputActionPhase::Performed : InputActionPhase::Waiting;
    Tell(InputActionPhase::Performed, control);
}

void InputAction::Push(const BoundControls& bound) {
    if (!Take(bound))
        return;
    if (_phase == InputActionPhase::Waiting) {
        _phase = InputActionPhase::Started;
        _pressedAt = Clock::RealTime();
        Tell(_phase, _control);
    }
    // A handler may have switched the action off, and on again.
    if (_phase == InputActionPhase::Disabled || _phase == InputActionPhase::Waiting || _definition.LongestTap)
        return;
    if (Type() == InputActionType::Button) {
        const bool isPressed = Length(_vector) >= InputControl::PressPoint;
        const bool wasPressed = _phase == InputActionPhase::Performed;
        _phase = isPressed ? InputActionPhase::Performed : InputActionPhase::Started;
        if (!isPressed || wasPressed)
            return;
    }
    _phase = InputActionPhase::Performed;
    Tell(_phase, _control);
}

void InputAction::Release() {
    if (_phase == InputActionPhase::Waiting)
        return;
    if (!_definition.LongestTap || Clock::RealTime() - _pressedAt > *_definition.LongestTap) {
        Cancel(InputActionPhase::Waiting);
        return;
    }
    const InputControl* const control = std::exchange(_control, nullptr);
    _vector = {};
    _phase = InputActionPhase::Waiting;
    Tell(InputActionPhase::Performed, control);
}

const BoundControls* InputAction::Strongest() const {
    const BoundControls* strongest = nullptr;
    float most = 0;
    for (const BoundControls& bound : _controls) {
        if (const float pushed = Length(bound.Read().Value); pushed > most) {
            strongest = &bound;
            most = pushed;
        }
    }
    return strongest;
}

bool InputAction::Take(const BoundControls& bound) {
    const BoundControls::Reading reading = bound.Read();
    const bool isNew = reading.Value != _vector || (reading.Control && reading.Control->IsMovement());
    _vector = reading.Value;
    _isVector = bound.IsVector();
    _control = reading.Value != Vector2() ? reading.Control : nullptr;
    return isNew;
}

void InputAction::Cancel(InputActionPhase next) {
    const InputControl* const control = std::exchange(_control, nullptr);
    _vector = {};
    _phase = next;
    Tell(InputActionPhase::Canceled, control);
}

void InputAction::Tell(InputActionPhase phase, const InputControl* control) {
    const auto& event = phase == InputActionPhase::Started     ? _started
                        : phase == InputActionPhase::Performed ? _performed
                                                               : _canceled;
    const InputActionContext context{*this, phase, control, Value(), Vector()};
    event.ForEach([&](auto&& call) { Log::Guard([&] { call(context); }); });
}

}
