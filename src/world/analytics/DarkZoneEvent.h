#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player has come into another zone of the world.
class DarkZoneEvent final : public BaseAnalyticsEvent {
public:
    explicit DarkZoneEvent(std::string darkZoneName) {
        Parameters.Add("darkZoneName", std::move(darkZoneName));
    }

    std::string Name() const override { return "dark_zone"; }
};

}
