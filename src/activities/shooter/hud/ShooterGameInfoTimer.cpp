#include "activities/shooter/hud/ShooterGameInfoTimer.h"

#include "activities/shooter/hud/CurrentZone.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

void ShooterGameInfoTimer::OnEnabled() {
    _round = CurrentZone();
    if (_round)
        _round->OnTimerUpdate().Subscribe(this, &ShooterGameInfoTimer::SetTime);
    SetTime(
        _round && _round->IsGameRunning() ? _round->RemainingTime() : ShooterGameController::TIME_OF_ROUND);
}

void ShooterGameInfoTimer::OnDisabled() {
    if (_round)
        _round->OnTimerUpdate().Unsubscribe(this, &ShooterGameInfoTimer::SetTime);
    _timeEndingState->SetActive(false);
}

void ShooterGameInfoTimer::SetTime(int time) {
    // The last second may have passed.
    const int shown = std::max(time, 0);
    _text->SetText(fmt::format("{:02}:{:02}", shown / 60, shown % 60));
    if (shown <= LittleTime)
        _timeEndingState->SetActive(true);
}

}
