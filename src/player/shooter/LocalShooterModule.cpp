/*
 * Turns two inputs, the held weapon and whether the player drives, into one mode, and switches
 * input actions, character, view and HUD along with it. Entry has two stages: the character
 * controller receives a routine for the camera blend, which raises the weapon first and shows the
 * HUD controls last. Death and respawn run as a separate coroutine that leaves the mode's state
 * alone.
 */
#include "player/shooter/LocalShooterModule.h"

#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "player/health/PlayerSounds.h"
#include "player/hud/HUDService.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using HUD::HUDService;
using Utils::ServiceLocator;

namespace {

const auto& ShooterControls() {
    return ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions().ShooterControls();
}

}

void LocalShooterModule::OnWeaponChanged(const Ref<ItemSystem::Weapon::WeaponItem>& weapon) {
    _weapon = weapon;
    UpdateShooterMode();
}

void LocalShooterModule::SetDriving(bool isDriving) {
    _isDriving = isDriving;
    UpdateShooterMode();
}

void LocalShooterModule::UpdateShooterMode() {
    if (_weapon && !_isDriving)
        StartShooterMode(_weapon);
    else
        LeaveShooterMode();
}

void LocalShooterModule::StartShooterMode(Ref<ItemSystem::Weapon::WeaponItem> item) {
    if (_isOnShooterMode)
        return;
    _item = std::move(item);
    _isOnShooterMode = true;
    // A cancelled source stays cancelled, so each entry needs a new one before the routine takes
    // its token.
    _modeLeft = CancellationSource();
    ShooterControls().Enable();
    _config.CharacterController->StartShooterMode({this, &LocalShooterModule::EnterShooterCameraRoutine});
}

Task<> LocalShooterModule::EnterShooterCameraRoutine(float blendSeconds) {
    const CancellationToken modeLeft = _modeLeft.Token();
    _config.CharacterView->StartShooterMode(*_item, blendSeconds);
    // Leaving the mode cancels this wait, so the shooter controls don't appear over the avatar
    // controls afterwards.
    if (blendSeconds > 0)
        co_await Delay(blendSeconds, modeLeft);
    ServiceLocator::Get<HUDService>()->ShowShooterControls();
}

void LocalShooterModule::LeaveShooterMode() {
    if (!_isOnShooterMode)
        return;
    _isOnShooterMode = false;
    _modeLeft.Cancel();
    _config.CharacterController->LeaveShooterMode();
    _config.CharacterView->LeaveShooterMode();
    ServiceLocator::Get<HUDService>()->ShowAvatarControls();
    _item = nullptr;
    ShooterControls().Disable();
}

Task<> LocalShooterModule::RunPlayerDeathAndRespawnRoutine(
    Vector3 deathSourcePosition, CancellationToken token) {
    co_await PlayDeathSound();
    // The death sound takes no token, so a cancellation during it is noticed here, before the
    // inputs are blocked.
    token.ThrowIfCancelled();
    _config.CharacterController->ChangeCameraOnShooterDeath(deathSourcePosition);
    _config.CharacterController->BlockPlayerInputs();
    co_await NextFrame(token);
    _config.CharacterView->SetDeadState(true);
    co_await AwaitAndRespawnPlayer(token);
    _config.CharacterController->RestoreCameraAfterShooterDeath();
    _config.CharacterController->AllowPlayerInputs();
}

Task<> LocalShooterModule::AwaitAndRespawnPlayer(CancellationToken token) {
    // The divisor is a double to keep fractions: 3500 ms gives 3.5 s, where integer division would
    // give 3.
    co_await Delay(_serializedConfig.RespawnTimeMilliseconds / 1000.0, token);
    _shooterModeDelegate->RespawnPlayer();
    _config.PlayerHealthModule->ResetHealth();
    _config.CharacterView->SetDeadState(false);
    _config.Feature->SendPlayerRespawnMessage();
}

}
