#include "activities/shooter/hud/ShooterGameLeaveAreaAlert.h"

#include "activities/shooter/hud/CurrentZone.h"
#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;

void ShooterGameLeaveAreaAlert::OnEnabled() {
    _round = CurrentZone();
    if (!_round)
        return;
    _round->OnPlayerEnterArea().Subscribe(this, &ShooterGameLeaveAreaAlert::Hide);
    _round->OnPlayerLeftArea().Subscribe(this, &ShooterGameLeaveAreaAlert::Show);
    // The player may have left the zone while there was no HUD.
    if (_round->IsGameRunning() && !_round->IsLocalPlayerInside())
        Show();
}

void ShooterGameLeaveAreaAlert::OnDisabled() {
    Hide();
    if (!_round)
        return;
    _round->OnPlayerEnterArea().Unsubscribe(this, &ShooterGameLeaveAreaAlert::Hide);
    _round->OnPlayerLeftArea().Unsubscribe(this, &ShooterGameLeaveAreaAlert::Show);
}

void ShooterGameLeaveAreaAlert::Show() {
    _referenceTime = Clock::RealTime();
    _lastUpdate = 0;
    _outsideArea = true;
    _alertObject->SetActive(true);
}

void ShooterGameLeaveAreaAlert::Hide() {
    _outsideArea = false;
    _alertObject->SetActive(false);
}

void ShooterGameLeaveAreaAlert::OnFrame() {
    if (!_outsideArea)
        return;
    const double now = Clock::RealTime();
    const double remaining = TIME_TO_QUIT_IN_SECONDS - (now - _referenceTime);
    _radialTimerImage->SetFillAmount(static_cast<float>(remaining / TIME_TO_QUIT_IN_SECONDS));
    if (remaining < 0) {
        Hide();
        Utils::ServiceLocator::Get<ShooterGameService>()->GameQuit();
    } else if (now - _lastUpdate > 1) {
        _lastUpdate = now;
        _time->SetText(_alertTimeKey.Localize(static_cast<int>(remaining)));
    }
}

}
