/*
 * Reports that a wish was made or fulfilled, by name alone: neither event adds parameters, so the
 * item and the wisher aren't recorded here.
 */
#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// Somebody in the world wishes for an item.
class WishCreatedEvent final : public BaseAnalyticsEvent {
public:
    std::string Name() const override { return "wish_created"; }
};

class WishFulfilledEvent final : public BaseAnalyticsEvent {
public:
    std::string Name() const override { return "wish_fulfilled"; }
};

}
