#pragma once

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

// What the reward track is shown with: the player's points on it before and after the round.
struct ShooterRewardTrackScreenData {
    int LastProgress = 0;
    int CurrentProgress = 0;
};

}
