#include "activities/jobs/ShiftClock.h"

#include "activities/jobs/PaidCurrency.h"
#include "engine/core/Clock.h"
#include "engine/values/Text.h"
#include "player/players/PlayerService.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using namespace Engine;
using Utils::ServiceLocator;

void ShiftClock::OnFrame() {
    const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    if (!player)
        return;
    JourneyTracker::ActivityJourneyTracker& tracker = *player->ActivityTracker();
    if (tracker.Activity() && tracker.Activity() != _shift)
        _start = Clock::RealTime();
    _shift = tracker.Activity();
    if (_shift) {
        // After a pause of the whole game, more time may have passed than is paid.
        const auto worked = std::min(static_cast<float>(Clock::RealTime() - _start),
            static_cast<float>(tracker.MaximumPaidPeriodInSeconds()));
        if (tracker.IsInPaidShift())
            tracker.AddTime(std::max(worked - tracker.TimeInCurrentActivity(), 0.0f));
        const WalletSystem::Money pay = tracker.MaximumPayment();
        _fullPay = tracker.IsInPaidShift() ? 0 : pay[PaidCurrency(pay)];
    } else if (const int pay = std::exchange(_fullPay, 0); pay > 0) {
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Default,
            {"ToastShiftOver", "Your shift is over. You have earned {0} gems!"}, {ToText(pay)});
    }
}

}
