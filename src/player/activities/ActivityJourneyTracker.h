#pragma once

#include "world/analytics/ActivityEvents.h"
#include "world/entities/components/ActivityComponent.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::JourneyTracker {

// Measures the shift that the local player works: how long, and what he has earned by now. It follows his
// component, and reports the shift to analytics when it ends.
class ActivityJourneyTracker final : public Engine::Counted {
public:
    // Hears of later changes only.
    explicit ActivityJourneyTracker(Entities::Components::ActivityComponent& activityComponent);

    // The job as far as its times and pay are known, or none.
    const std::optional<DetailedActivity>& Activity() const { return _activity; }

    // In seconds. Time passes only when somebody adds it.
    float TimeInCurrentActivity() const { return _timeInCurrentActivity; }

    void AddTime(float deltaTime) { _timeInCurrentActivity += deltaTime; }

    // These are 0, false or no money without a job.
    int MaximumPaidPeriodInSeconds() const;
    bool IsInPaidShift() const;
    // Of the paid ones.
    int CompletedMinutes() const;
    // Grows as long as time is added, also beyond the paid period.
    WalletSystem::Money TotalEarned() const;
    WalletSystem::Money MaximumPayment() const;

    // Counts for the report; a task that the job does not know is ignored.
    void AddTaskCount(std::string_view taskKey, int quantityToAdd);

    // The player has gone, and nobody will tell of the end of his job any more.
    void EndWithPlayer() { OnActivityChanged({}); }

private:
    void OnActivityChanged(const CurrentActivity& activity);
    void SendEndEvent();

    std::optional<DetailedActivity> _activity;
    float _timeInCurrentActivity = 0;
    // Of a bartender's job.
    std::optional<Analytics::GameAnalyticsEvent::Activity::BartenderActivityEndParameters> _parameters;
};

}
