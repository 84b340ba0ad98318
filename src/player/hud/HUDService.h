#pragma once

#include "foundation/services/ServiceLocator.h"
#include "player/hud/HUDController.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Controls the HUD for classes that know the player's activity. The layout is created anew each time that the
// player returns from another screen, and may be missing. The service stores the requested state and applies
// it to the next layout.
class HUDService final : public Engine::Counted {
public:
    // Sets the present layout.
    void RegisterHUD(HUDController& hud);

    // Removes the layout, if it is still the present one.
    void UnregisterHUD(const Engine::Handle<HUDController>& hud);

    void ShowHUD() { SetShown(true); }

    void HideHUD() { SetShown(false); }

    // The controls for the avatar, for a vehicle and for shooting replace each other. The class that creates
    // a new local player must request the avatar controls, and those for standing.
    void ShowAvatarControls() { Apply(_controls, &HUDController::EnableAvatarControls); }

    void ShowVehicleControls() { Apply(_controls, &HUDController::EnableVehicleControls); }

    void ShowShooterControls() { Apply(_controls, &HUDController::EnableShooterControls); }

    // Shows the controls for the player's posture when he steers no vehicle. This is independent of the
    // choice between avatar, vehicle and shooter controls.
    void ShowControlsFor(Posture posture) { Apply(_posture, &HUDController::EnableControlsFor, posture); }

    void ShowShooterGameInfo() { Apply(_shooterGameInfo, &HUDController::EnableShooterGameInfo, true); }

    void HideShooterGameInfo() { Apply(_shooterGameInfo, &HUDController::EnableShooterGameInfo, false); }

    void ShowCinematicState() { Apply(_cinematic, &HUDController::EnableCinematicState, true); }

    void HideCinematicState() { Apply(_cinematic, &HUDController::EnableCinematicState, false); }

    void ShowDeliveryMinigame() { Apply(_delivery, &HUDController::EnableDeliveryMinigame, true); }

    void HideDeliveryMinigame() { Apply(_delivery, &HUDController::EnableDeliveryMinigame, false); }

    // --- For HUDController ---

    // Applies the stored state to a layout that has just started.
    void Restore(HUDController& hud) const;

private:
    // The latest request for one part of the HUD. If there is none, that part stays as authored.
    using Request = std::function<void(HUDController&)>;

    template <class... Arguments>
    void Apply(Request& request, void (HUDController::*method)(Arguments...), Arguments... arguments) {
        request = [=](HUDController& hud) { (hud.*method)(arguments...); };
        if (_hud)
            request(*_hud);
    }

    void SetShown(bool isShown);

    Engine::Handle<HUDController> _hud;
    bool _isShown = true;
    Request _controls;
    Request _posture;
    Request _shooterGameInfo;
    Request _delivery;
    Request _cinematic;
};

}
