#include "player/activities/ActivityJourneyTracker.h"

#include "foundation/analytics/AnalyticsManager.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::JourneyTracker {

using namespace Engine;
using namespace Analytics::GameAnalyticsEvent::Activity;
using WalletSystem::Money;

namespace {

constexpr int Minute = 60;

}

ActivityJourneyTracker::ActivityJourneyTracker(Entities::Components::ActivityComponent& activityComponent) {
    activityComponent.CurrentChanged().Subscribe(this, &ActivityJourneyTracker::OnActivityChanged);
}

int ActivityJourneyTracker::MaximumPaidPeriodInSeconds() const {
    return _activity ? _activity->ExpectedEndTimestamp - _activity->StartTimestamp : 0;
}

bool ActivityJourneyTracker::IsInPaidShift() const {
    return _activity && _timeInCurrentActivity < static_cast<float>(MaximumPaidPeriodInSeconds());
}

int ActivityJourneyTracker::CompletedMinutes() const {
    if (!_activity)
        return 0;
    return std::min(MaximumPaidPeriodInSeconds() / Minute, static_cast<int>(_timeInCurrentActivity / Minute));
}

Money ActivityJourneyTracker::TotalEarned() const {
    return _activity ? _activity->RewardPerMinute * (static_cast<int>(_timeInCurrentActivity) / Minute)
                     : Money();
}

Money ActivityJourneyTracker::MaximumPayment() const {
    return _activity ? _activity->RewardPerMinute * (MaximumPaidPeriodInSeconds() / Minute) : Money();
}

void ActivityJourneyTracker::AddTaskCount(std::string_view taskKey, int quantityToAdd) {
    if (std::int32_t* count = _parameters ? _parameters->QuantityOfTasksDoneByKey.Find(taskKey) : nullptr)
        *count += quantityToAdd;
}

void ActivityJourneyTracker::OnActivityChanged(const CurrentActivity& activity) {
    const auto* detailed = std::get_if<DetailedActivity>(&activity);
    if (!detailed) {
        SendEndEvent();
        _activity.reset();
        return;
    }
    _activity = *detailed;
    _timeInCurrentActivity = 0;
    _parameters.reset();
    if (detailed->Id == ActivityId::Bartender)
        _parameters.emplace();
}

void ActivityJourneyTracker::SendEndEvent() {
    if (!_activity || _activity->Id != ActivityId::Bartender)
        return;
    _parameters->TotalTimePlayedInSeconds = static_cast<int>(_timeInCurrentActivity);
    _parameters->AmountOfMoneyMade = TotalEarned()[WalletSystem::Currency::SoftCurrency];
    Vostra::VXCore::Analytics::AnalyticsManager::Instance()->LogEvent(
        Make<BartenderActivityEndEvent>(*_parameters));
}

}
