#include "player/hud/HUDController.h"

#include "player/hud/HUDService.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

void HUDController::OnStarted() {
    _shooterState.DeactivateState();
    _deliveryMinigame.DeactivateState();
    EnableAvatarControls();
    EnableControlsFor(Posture::Standing);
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

void HUDController::EnableControlsFor(Posture posture) {
    HUDState::SetActive(_standingControls, posture == Posture::Standing);
    HUDState::SetActive(_sittingControls, posture == Posture::Sitting);
    HUDState::SetActive(_ridingControls, posture == Posture::Riding);
    HUDState::SetActive(_workingControls, posture == Posture::Working);
}

void HUDController::LeaveShooterState() {
    if (_shooterState.IsActive())
        _shooterState.DeactivateState();
}

}
