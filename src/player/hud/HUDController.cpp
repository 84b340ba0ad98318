#include "player/hud/HUDController.h"

#include "player/hud/HUDService.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

void HUDController::OnStarted() {
    _shooterState.DeactivateState();
    _deliveryMinigame.DeactivateState();
    EnableAvatarControls();
    if (const auto service = Utils::ServiceLocator::TryGet<HUDService>())
        service->Restore(*this);
}

void HUDController::EnableAvatarControls() {
    LeaveShooterState();
    HUDState::SetActive(_vehicleControls, false);
    HUDState::SetActive(_avatarControls, true);
}

void HUDController::EnableVehicleControls() {
    LeaveShooterState();
    HUDState::SetActive(_avatarControls, false);
    HUDState::SetActive(_vehicleControls, true);
}

void HUDController::EnableShooterControls() {
    HUDState::SetActive(_avatarControls, false);
    HUDState::SetActive(_vehicleControls, false);
    _shooterState.ActivateState();
}

void HUDController::LeaveShooterState() {
    if (_shooterState.IsActive())
        _shooterState.DeactivateState();
}

}
