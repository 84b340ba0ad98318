#pragma once

#include "world/analytics/ActivityEvents.h"
#include "world/entities/components/ActivityComponent.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::JourneyTracker {

// Measures the local player's work shift: its duration and earnings. It follows the player's
// ActivityComponent and logs an analytics event when the shift ends.
class ActivityJourneyTracker final : public Engine::Counted {
public:
    // Ignores the component's present activity; only changes count.
    explicit ActivityJourneyTracker(Entities::Components::ActivityComponent& activityComponent);

    // The current job if its times and pay are known, or none.
    const std::optional<DetailedActivity>& Activity() const { return _activity; }

    // In seconds. The time only advances by AddTime.
    float TimeInCurrentActivity() const { return _timeInCurrentActivity; }

    void AddTime(float deltaTime) { _timeInCurrentActivity += deltaTime; }

    // Without a job, these return 0, false or no money.
    int MaximumPaidPeriodInSeconds() const;
    bool IsInPaidShift() const;
    // The completed minutes within the paid period.
    int CompletedMinutes() const;
    // Grows with the time, even beyond the paid period.
    WalletSystem::Money TotalEarned() const;
    WalletSystem::Money MaximumPayment() const;

    // Counts tasks for the analytics event. Tasks that the job doesn't have are ignored.
    void AddTaskCount(std::string_view taskKey, int quantityToAdd);

    // Ends the shift when the player is removed: after that the component reports no changes.
    void EndWithPlayer() { OnActivityChanged({}); }

private:
    void OnActivityChanged(const CurrentActivity& activity);
    void SendEndEvent();

    std::optional<DetailedActivity> _activity;
    float _timeInCurrentActivity = 0;
    // The data for the analytics event; only set for a bartender's job.
    std::optional<Analytics::GameAnalyticsEvent::Activity::BartenderActivityEndParameters> _parameters;
};

}
