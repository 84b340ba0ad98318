#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

void InputManager::EnterTextInputMode() {
    _isTyping = true;
    UpdateSuspension();
}

void InputManager::LeaveTextInputMode() {
    _isTyping = false;
    UpdateSuspension();
}

void InputManager::SetWorldCovered(bool isCovered) {
    _isWorldCovered = isCovered;
    UpdateSuspension();
}

void InputManager::UpdateSuspension() const {
    const bool isSuspended = _isTyping || _isWorldCovered;
    _baseInputActions->AvatarControls().Get().SetSuspended(isSuspended);
    _baseInputActions->VehicleControls().Get().SetSuspended(isSuspended);
    _baseInputActions->ShooterControls().Get().SetSuspended(isSuspended);
    _baseInputActions->HUD().Get().SetSuspended(_isWorldCovered);
}

}
