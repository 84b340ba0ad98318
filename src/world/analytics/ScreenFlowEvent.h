/*
 * Reports the name of a screen or popup, passed on exactly as the caller gives it, so one screen
 * should keep one name.
 */
#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// A screen or popup is shown.
class ScreenFlowEvent final : public BaseAnalyticsEvent {
public:
    explicit ScreenFlowEvent(std::string screenName) { Parameters.Add("screenName", std::move(screenName)); }

    std::string Name() const override { return "screen_flow"; }
};

}
