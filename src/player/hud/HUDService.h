#pragma once

#include "foundation/services/ServiceLocator.h"
#include "player/hud/HUDController.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Switches the HUD for whoever knows what the player is busy with. The layout is a new one each time the
// player comes back from another screen, and there may be none: the service remembers what was asked for, and
// the next layout begins with it.
class HUDService final : public Engine::Counted {
public:
    // From now on this is the HUD.
    void RegisterHUD(HUDController& hud);

    // Forgets the HUD if it is still this one.
    void UnregisterHUD(const Engine::Handle<HUDController>& hud);

    void ShowHUD() { SetShown(true); }

    void HideHUD() { SetShown(false); }

    // One of these three sets of controls is there at a time. Whoever makes a new local player asks for the
    // first one: he begins on foot.
    void ShowAvatarControls() { Switch(_controls, &HUDController::EnableAvatarControls); }

    void ShowVehicleControls() { Switch(_controls, &HUDController::EnableVehicleControls); }

    void ShowShooterControls() { Switch(_controls, &HUDController::EnableShooterControls); }

    // Beside any of them: how he is there when he steers nothing.
    void ShowControlsFor(Posture posture) { Switch(_posture, &HUDController::EnableControlsFor, posture); }

    void ShowShooterGameInfo() { Switch(_shooterGameInfo, &HUDController::EnableShooterGameInfo, true); }

    void HideShooterGameInfo() { Switch(_shooterGameInfo, &HUDController::EnableShooterGameInfo, false); }

    void ShowCinematicState() { Switch(_cinematic, &HUDController::EnableCinematicState, true); }

    void HideCinematicState() { Switch(_cinematic, &HUDController::EnableCinematicState, false); }

    void ShowDeliveryMinigame() { Switch(_delivery, &HUDController::EnableDeliveryMinigame, true); }

    void HideDeliveryMinigame() { Switch(_delivery, &HUDController::EnableDeliveryMinigame, false); }

    // --- For HUDController ---

    // Brings a layout that has just started to where the game is.
    void Restore(HUDController& hud) const;

private:
    // The latest call that concerns a part of the HUD; none leaves it as it was authored.
    using Wish = std::function<void(HUDController&)>;

    template <class... Arguments>
    void Switch(Wish& wish, void (HUDController::*method)(Arguments...), Arguments... arguments) {
        wish = [=](HUDController& hud) { (hud.*method)(arguments...); };
        if (_hud)
            wish(*_hud);
    }

    void SetShown(bool isShown);

    Engine::Handle<HUDController> _hud;
    bool _isShown = true;
    Wish _controls;
    Wish _posture;
    Wish _shooterGameInfo;
    Wish _delivery;
    Wish _cinematic;
};

}
