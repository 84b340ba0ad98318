#pragma once

#include "activities/shooter/ShooterGameResultData.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// Shows the popups after a round. Each task ends when the popup has been closed in any way, or can't be
// shown.
class ShooterGameScreenBehavior {
public:
    static constexpr const char* SHOOTER_RESULT_POPUP_KEY = "ShooterGameResultPopup";
    static constexpr const char* SHOOTER_REWARD_TRACK_SCREEN_KEY = "ShooterRewardTrack";

    ShooterGameScreenBehavior() = delete;

    static Engine::Task<> ShowGameResultScreen(ShooterGameResultData result);

    // Takes the points on the track before and after the round.
    static Engine::Task<> ShowRewardTrackScreen(int lastProgress, int currentProgress);
};

}
