#pragma once

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

// The argument of ShooterRewardTrackView: the player's points on the track before and after the round.
struct ShooterRewardTrackScreenData {
    int LastProgress = 0;
    int CurrentProgress = 0;
};

}
