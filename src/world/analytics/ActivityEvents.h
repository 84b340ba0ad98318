/*
 * Reports the start and the end of an activity. For the end, a caller fills a parameters object
 * and hands it to the matching event, whose constructor turns the figures into text at once. Later
 * changes to that object therefore don't reach the event.
 */
#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"
#include "world/activity/ActivityId.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent::Activity {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

using Server::DataStructures::ActivityId;

class ActivityStartedEvent final : public BaseAnalyticsEvent {
public:
    explicit ActivityStartedEvent(std::int32_t activityId) {
        // The number is cast back to the enum so that the id is formatted as an enumerator, just
        // as in the end event.
        Parameters.Add("activityId", Engine::ToText(static_cast<ActivityId>(activityId)));
    }

    std::string Name() const override { return "activity_started"; }
};

// What a player has done in an activity until he left it.
struct BaseActivityParameters {
    explicit BaseActivityParameters(ActivityId id)
        : Id(static_cast<std::int32_t>(id)) {}

    std::int32_t Id;
    std::int32_t AmountOfMoneyMade = 0;
    std::int32_t TotalTimePlayedInSeconds = 0;
    Engine::OrderedMap<std::string, std::int32_t> QuantityOfTasksDoneByKey;
};

struct BartenderActivityEndParameters : BaseActivityParameters {
    // Sets the id itself, which leaves callers only the figures to fill in.
    BartenderActivityEndParameters()
        : BaseActivityParameters(ActivityId::Bartender) {
        // Both keys exist from the beginning, so a player who delivers 3 orders and cleans nothing
        // still reports stationsCleaned as 0.
        QuantityOfTasksDoneByKey = {{"ordersDelivered", 0}, {"stationsCleaned", 0}};
    }
};

// Unlike in other events, numbers are written without their type.
class BaseActivityEndEvent : public BaseAnalyticsEvent {
public:
    std::string Name() const override { return "activity_end"; }

protected:
    explicit BaseActivityEndEvent(const BaseActivityParameters& parameters) {
        Parameters.Add("activityId", Engine::ToText(static_cast<ActivityId>(parameters.Id)));
        // The field speaks of money, but the reported key speaks of coins.
        Parameters.Add("amountOfCoinsMade", Engine::ToText(parameters.AmountOfMoneyMade));
        Parameters.Add("totalTime", Engine::ToText(parameters.TotalTimePlayedInSeconds));
        // A counter becomes a parameter under its own key, so a new kind of task needs just
        // another entry in the map.
        for (const auto& [key, quantity] : parameters.QuantityOfTasksDoneByKey)
            Parameters.Add(key, Engine::ToText(quantity));
    }
};

class BartenderActivityEndEvent final : public BaseActivityEndEvent {
public:
    explicit BartenderActivityEndEvent(const BartenderActivityEndParameters& parameters)
        : BaseActivityEndEvent(parameters) {}
};

}
