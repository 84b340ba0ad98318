#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

using Engine::InputActionMap;

namespace {

void Suspend(const InputActionMap& map, bool& reenable) {
    if (!map.IsEnabled())
        return;
    reenable = true;
    map.Disable();
}

void Resume(const InputActionMap& map, bool& reenable) {
    if (std::exchange(reenable, false))
        map.Enable();
}

}

void InputManager::EnterTextInputMode() {
    Suspend(_baseInputActions->AvatarControls(), _reenableAvatarControls);
    Suspend(_baseInputActions->VehicleControls(), _reenableVehicleControls);
    Suspend(_baseInputActions->ShooterControls(), _reenableShooterControl);
}

void InputManager::SetWorldCovered(bool isCovered) const {
    _baseInputActions->AvatarControls().Get().SetSuspended(isCovered);
    _baseInputActions->VehicleControls().Get().SetSuspended(isCovered);
    _baseInputActions->ShooterControls().Get().SetSuspended(isCovered);
    _baseInputActions->HUD().Get().SetSuspended(isCovered);
}

void InputManager::LeaveTextInputMode() {
    Resume(_baseInputActions->AvatarControls(), _reenableAvatarControls);
    Resume(_baseInputActions->VehicleControls(), _reenableVehicleControls);
    Resume(_baseInputActions->ShooterControls(), _reenableShooterControl);
}

}
