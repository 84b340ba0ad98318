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

}
