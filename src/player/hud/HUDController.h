#pragma once

#include "engine/scene/Component.h"
#include "player/hud/HUDState.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// The posture of a player who steers no vehicle.
enum class Posture {
    Standing,
    Sitting,
    Riding, // as a passenger
    Working // at a machine
};

// One layout of the HUD: switches its controls for walking, driving and other activities. Other classes use
// it through HUDService.
class HUDController final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::SceneNode>> _avatarControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _vehicleControls;
    // The avatar controls that are specific to each posture.
    std::vector<Engine::Handle<Engine::SceneNode>> _standingControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _sittingControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _ridingControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _workingControls;
    HUDState _shooterState;
    // The time and scores of a round.
    HUDState _shooterGameInfoState;
    // The state for scripted camera sequences.
    HUDState _cinematicState;
    HUDState _deliveryMinigame;

    // Starts with the controls for walking, then applies the state from HUDService.
    void OnStarted() override;

    void EnableAvatarControls();
    void EnableVehicleControls();
    void EnableShooterControls();
    void EnableControlsFor(Posture posture);

    void EnableShooterGameInfo(bool enable) { Enable(_shooterGameInfoState, enable); }

    void EnableCinematicState(bool enable) { Enable(_cinematicState, enable); }

    void EnableDeliveryMinigame(bool enable) { Enable(_deliveryMinigame, enable); }

private:
    static void Enable(HUDState& state, bool enable) {
        enable ? state.ActivateState() : state.DeactivateState();
    }

    void LeaveShooterState();
};

}
