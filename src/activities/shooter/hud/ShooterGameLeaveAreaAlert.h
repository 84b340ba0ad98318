#pragma once

#include "activities/shooter/ShooterGameController.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Warns the player who leaves the zone during a round, and ends the round if he does not come back in time.
class ShooterGameLeaveAreaAlert final : public Engine::Component {
public:
    static constexpr int TIME_TO_QUIT_IN_SECONDS = 10;

    Engine::Handle<Engine::SceneNode> _alertObject;
    Engine::Handle<Engine::UiText> _time;
    // Has a placeholder for the remaining seconds.
    Localization::LocalizationKey _alertTimeKey;
    // Empties while the time runs out.
    Engine::Handle<Engine::UiImage> _radialTimerImage;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void Show();
    void Hide();

    // None outside a zone.
    Engine::Handle<ShooterGameController> _round;
    bool _outsideArea = false;
    // Clock::RealTime() when the player left the zone, and when the text was last updated.
    double _referenceTime = 0;
    double _lastUpdate = 0;
};

}
