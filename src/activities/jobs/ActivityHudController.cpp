/*
 * Advances the shift's clock once per frame and shows what is left of it. The elapsed time is kept
 * in the tracker, and only the number of minutes already announced is kept here.
 */
#include "activities/jobs/ActivityHudController.h"

#include "activities/jobs/PaidCurrency.h"
#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::UI {

using namespace Engine;

void ActivityHudController::OnEnabled() {
    const Ref<Player::LocalPlayerController> player =
        Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    _tracker = player ? player->ActivityTracker() : nullptr;
    _completedState->SetActive(false);
    _shownEarnings = 0;
    if (!_tracker)
        return;
    if (const std::optional<DetailedActivity>& job = _tracker->Activity()) {
        const WalletSystem::Money& pay = job->RewardPerMinute;
        _earningText->SetText(Format("+{0}", pay[PaidCurrency(pay)]));
    }
    StartRoutine(CountDown());
}

Routine ActivityHudController::CountDown() {
    while (_tracker->IsInPaidShift()) {
        // Time is added before it is shown and compared, so the frame that ends the shift still
        // updates the text and can announce a minute.
        _tracker->AddTime(Clock::FrameDuration());
        ShowRemainingTime();
        if (_shownEarnings < _tracker->CompletedMinutes()) {
            _earningNotification->SetActive(true);
            // Catches up by one per frame: with 3 minutes completed and 1 shown, it takes two
            // frames.
            ++_shownEarnings;
        }
        co_await NextFrame();
    }
    _completedState->SetActive(true);
}

void ActivityHudController::ShowRemainingTime() const {
    const float left =
        static_cast<float>(_tracker->MaximumPaidPeriodInSeconds()) - _tracker->TimeInCurrentActivity();
    // The cast drops the fraction and max hides an overrun: 125.7 seconds left is shown as 02:05,
    // and -3.2 as 00:00.
    const int seconds = std::max(0, static_cast<int>(left));
    _timer->SetText(Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60));
}

}
