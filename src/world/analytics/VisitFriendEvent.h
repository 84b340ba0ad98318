/*
 * Reports an attempt to visit a friend, whether it succeeded or not.
 */
#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player wanted to go where a friend is.
class VisitFriendEvent final : public BaseAnalyticsEvent {
public:
    VisitFriendEvent(std::string friendId, bool isSuccess) {
        using Vostra::VXCore::Analytics::AnalyticsExtensions;
        Parameters.Add("friendId", std::move(friendId));
        // Failures use the same event name as successes, so this parameter alone tells them apart,
        // and counting events counts attempts.
        Parameters.Add("success", AnalyticsExtensions::BooleanToParameterString(isSuccess));
    }

    std::string Name() const override { return "visit_friend"; }
};

}
