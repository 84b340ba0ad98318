#pragma once

#include "activities/shooter/ShooterGameResultData.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// Shows what a round has brought. Each task ends when the popup has gone, however the player has left it, or
// when it is certain that it does not come.
class ShooterGameScreenBehavior {
public:
    static constexpr const char* SHOOTER_RESULT_POPUP_KEY = "ShooterGameResultPopup";
    static constexpr const char* SHOOTER_REWARD_TRACK_SCREEN_KEY = "ShooterRewardTrack";

    ShooterGameScreenBehavior() = delete;

    static Engine::Task<> ShowGameResultScreen(ShooterGameResultData result);

    // In points of the track, before and after the round.
    static Engine::Task<> ShowRewardTrackScreen(int lastProgress, int currentProgress);
};

}
