/*
 * Reports a round of deliveries with a pair of events, one when it starts and one when it
 * finishes. Both write the quest's id under the same key and in the same format, so a finish can
 * be matched to its start. The events hold no link to each other, so the caller must pass the same
 * id twice.
 */
#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::AnalyticsExtensions;
using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player sets out on a round of deliveries.
class DeliveryActivityStartEvent final : public BaseAnalyticsEvent {
public:
    explicit DeliveryActivityStartEvent(std::int32_t questId) {
        Parameters.Add("questId", AnalyticsExtensions::IntToParameterString(questId));
    }

    std::string Name() const override { return "delivery_activity_start"; }
};

// The round is over, completed or not.
class DeliveryActivityFinishEvent final : public BaseAnalyticsEvent {
public:
    DeliveryActivityFinishEvent(std::int32_t questId, bool complete, std::int32_t amount) {
        Parameters.Add("questId", AnalyticsExtensions::IntToParameterString(questId));
        // An abandoned round also sends its amount, so readers must look at this flag before they
        // count the round as done.
        Parameters.Add("complete", AnalyticsExtensions::BooleanToParameterString(complete));
        Parameters.Add("amount", AnalyticsExtensions::IntToParameterString(amount));
    }

    std::string Name() const override { return "delivery_activity_finish"; }
};

}
