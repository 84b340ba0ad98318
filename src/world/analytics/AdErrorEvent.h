/*
 * Turns the details of a failed ad into named text parameters as soon as the event is constructed.
 */
#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::AnalyticsExtensions;
using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The enumerator's name is what gets reported, as in "Load", so renaming one changes the data
// while reordering them doesn't.
enum class AdErrorType { Load, Show, AdError, AdInit };

// An ad could not be loaded or shown.
class AdErrorEvent final : public BaseAnalyticsEvent {
public:
    AdErrorEvent(std::string location, AdErrorType errorType, int retries, std::string errorCode,
        std::string errorMessage, std::int64_t latencyMillis, std::string creativeId) {
        // Assigns the whole set at once instead of adding to it. The strings are taken by value
        // and moved in; the two numbers go through the helpers for their own widths, int and 64
        // bits.
        Parameters = {
            {"location", std::move(location)},
            {"errorType", Engine::EnumeratorName(errorType)},
            {"retries", AnalyticsExtensions::IntToParameterString(retries)},
            {"errorCode", std::move(errorCode)},
            {"errorMessage", std::move(errorMessage)},
            {"latencyMillis", AnalyticsExtensions::LongToParameterString(latencyMillis)},
            {"creativeId", std::move(creativeId)},
        };
    }

    std::string Name() const override { return "ad_error"; }
};

}
