#include "engine/input/InputActionLoop.h"

namespace Engine {

InputActionLoop::InputActionLoop()
    : _atApplied(
          Part<Input>().Applied().Subscribe([this](const InputEvent& event) { OnInputApplied(event); })) {}

InputActionLoop::~InputActionLoop() {
    Part<Input>().Applied().Unsubscribe(_atApplied);
}

void InputActionLoop::Add(InputAction& action) {
    std::erase(_enabled, nullptr);
    const auto next = std::ranges::find_if(
        _enabled, [&](const Handle<InputAction>& other) { return other->_order > action._order; });
    _enabled.insert(next, action);
}

void InputActionLoop::Remove(const InputAction& action) {
    std::erase_if(_enabled, [&](const Handle<InputAction>& other) { return other.Get() == &action; });
}

void InputActionLoop::OnInputApplied(const InputEvent& event) {
    const bool isBlocked = Part<Input>().IsCovered() && event.Value != Vector2();
    if (!event.Control || event.IsRepeat || isBlocked)
        return;
    // Handlers may enable and disable actions. Actions that are enabled because of this event do not get it.
    const std::vector<Handle<InputAction>> actions = _enabled;
    _isConsumed = false;
    for (const Handle<InputAction>& observed : actions) {
        const Ref<InputAction> action = observed.Hold();
        if (action && action->IsListening())
            action->OnControlChanged(*event.Control);
        if (_isConsumed)
            break;
    }
}

void InputActionLoop::PressIfHeld(InputAction& action) {
    if (std::exchange(action._isHeldSinceBefore, false))
        action._needsCheck = true;
}

void InputActionLoop::CheckStates() {
    if (Part<Input>().IsCovered())
        return;
    const std::vector<Handle<InputAction>> actions = _enabled;
    for (const Handle<InputAction>& observed : actions) {
        const Ref<InputAction> action = observed.Hold();
        if (action && action->IsListening())
            action->CheckState();
    }
}

}
