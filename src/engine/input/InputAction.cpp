/*
 * Turns changes of bound controls into the phases of an action and tells its handlers. SetState
 * starts and stops listening; in between, OnControlChanged picks the binding that is pushed
 * furthest and leads to OnPushed or OnReleased, while actions that pass through report each change
 * as it is. Value, control and phase are updated before Notify, because handlers may read the
 * action or disable it.
 */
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

void InputAction::SetState(bool isEnabled, bool isSuspended) {
    _isEnabled = isEnabled;
    _isSuspended = isSuspended;
    const bool listens = isEnabled && !isSuspended;
    // Changing one flag may make no difference, as when a disabled action is suspended; then
    // nothing begins or ends.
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
    // Controls that are already pushed count only with this check, which CheckState makes later.
    // Other buttons held at this point are ignored until they are let go.
    _needsCheck = _definition.ChecksInitialState || Type() == InputActionType::Value;
    _isHeldSinceBefore = Type() == InputActionType::Button && !_needsCheck && Strongest();
    Part<InputActionLoop>().Add(*this);
}

void InputAction::End() {
    // Handlers are called last, so one that enables the action again is not undone by the rest of
    // this method.
    Part<InputActionLoop>().Remove(*this);
    if (_phase == InputActionPhase::Waiting)
        _phase = InputActionPhase::Disabled;
    else
        Cancel(InputActionPhase::Disabled);
}

float InputAction::Value() const {
    // A vector of (3, 4) gives 5, while an axis keeps its sign.
    return _isVector ? Length(_vector) : _vector.x;
}

void InputAction::OnControlChanged(const InputControl& control) {
    const auto bound =
        std::ranges::find_if(_controls, [&](const BoundControls& controls) { return controls.Has(control); });
    if (bound == _controls.end())
        return;
    if (PassesThrough()) {
        ReportChange(*bound, &control);
        return;
    }
    // All bindings are compared, not just the changed one: letting go of one key does not release
    // the action while another is held.
    const BoundControls* const strongest = Strongest();
    if (_isHeldSinceBefore)
        _isHeldSinceBefore = strongest != nullptr;
    else if (strongest)
        OnPushed(*strongest);
    else
        OnReleased();
}

void InputAction::CheckState() {
    // Runs once after each Begin, and does nothing if an event has started the action already.
    if (!std::exchange(_needsCheck, false) || _phase != InputActionPhase::Waiting)
        return;
    const BoundControls* const strongest = Strongest();
    if (strongest && PassesThrough())
        ReportChange(*strongest, strongest->Read().Control);
    else if (strongest)
        OnPushed(*strongest);
}

void InputAction::ReportChange(const BoundControls& bound, const InputControl* control) {
    UpdateValue(bound);
    // A return to zero is also reported as performed, but leaves the action waiting.
    _phase = _control ? InputActionPhase::Performed : InputActionPhase::Waiting;
    Notify(InputActionPhase::Performed, control);
}

// Starts the action at the first push, and performs it unless a longest tap is set; then
// OnReleased decides.
void InputAction::OnPushed(const BoundControls& bound) {
    if (!UpdateValue(bound))
        return;
    if (_phase == InputActionPhase::Waiting) {
        _phase = InputActionPhase::Started;
        _pressedAt = Clock::RealTime();
        Notify(_phase, _control);
    }
    // A handler may have disabled the action, and enabled it again.
    if (_phase == InputActionPhase::Disabled || _phase == InputActionPhase::Waiting || _definition.LongestTap)
        return;
    if (Type() == InputActionType::Button) {
        const bool isPressed = Length(_vector) >= InputControl::PressPoint;
        const bool wasPressed = _phase == InputActionPhase::Performed;
        // Falling below the press point goes back to started without notice, so that the next full
        // press performs again.
        _phase = isPressed ? InputActionPhase::Performed : InputActionPhase::Started;
        if (!isPressed || wasPressed)
            return;
    }
    _phase = InputActionPhase::Performed;
    Notify(_phase, _control);
}

void InputAction::OnReleased() {
    if (_phase == InputActionPhase::Waiting)
        return;
    // With a longest tap of 0.2, a release after 0.15 performs the action and one after 0.3
    // cancels it.
    if (!_definition.LongestTap || Clock::RealTime() - _pressedAt > *_definition.LongestTap) {
        Cancel(InputActionPhase::Waiting);
        return;
    }
    const InputControl* const control = std::exchange(_control, nullptr);
    _vector = {};
    _phase = InputActionPhase::Waiting;
    Notify(InputActionPhase::Performed, control);
}

const BoundControls* InputAction::Strongest() const {
    const BoundControls* strongest = nullptr;
    float most = 0;
    for (const BoundControls& bound : _controls) {
        // Between equals the first binding wins, and one at zero is never chosen, so null means
        // that nothing is pushed.
        if (const float pushed = Length(bound.Read().Value); pushed > most) {
            strongest = &bound;
            most = pushed;
        }
    }
    return strongest;
}

bool InputAction::UpdateValue(const BoundControls& bound) {
    const BoundControls::Reading reading = bound.Read();
    // Equal movements in a row are separate movements, so they count as new even though the value
    // is the same.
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
    Notify(InputActionPhase::Canceled, control);
}

void InputAction::Notify(InputActionPhase phase, const InputControl* control) {
    const auto& event = phase == InputActionPhase::Started     ? _started
                        : phase == InputActionPhase::Performed ? _performed
                                                               : _canceled;
    const InputActionContext context{*this, phase, control, Value(), Vector()};
    event.ForEach([&](auto&& call) { Log::Guard([&] { call(context); }); });
}

}
