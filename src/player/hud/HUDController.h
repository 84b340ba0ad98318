#pragma once

#include "engine/scene/Component.h"
#include "player/hud/HUDState.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// How the player is there on foot.
enum class Posture {
    Standing,
    Sitting,
    Riding // as a passenger
};

// One layout of the HUD: knows which of its objects belong to walking, driving and the other things one can
// be busy with. The game reaches it through HUDService.
class HUDController final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::SceneNode>> _avatarControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _vehicleControls;
    // What of the avatar's controls each posture has for itself.
    std::vector<Engine::Handle<Engine::SceneNode>> _standingControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _sittingControls;
    std::vector<Engine::Handle<Engine::SceneNode>> _ridingControls;
    HUDState _shooterState;
    // Time and scores of a round.
    HUDState _shooterGameInfoState;
    // While a scripted camera plays.
    HUDState _cinematicState;
    HUDState _deliveryMinigame;

    // Begins on foot, then with what the game has asked for so far.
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
