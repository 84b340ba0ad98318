/*
 * Reports what a player took in the hand and where it came from, built from a small parameters
 * object.
 */
#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The event and its parameters refer to each other: this declaration serves the constructor, and
// the full struct follows once the nested enum exists.
struct HoldablesParameters;

// The player has taken something in the hand.
class HoldablesEvent final : public BaseAnalyticsEvent {
public:
    enum class HoldableOriginType {
        ExistentHoldable = 0,
        HotBar = 1,
        HoldableScreen = 2,
        HoldableSource = 3,
        Slot = 4,
        HoldableInteractionContainer = 5,
    };

    explicit HoldablesEvent(const HoldablesParameters& parameters);

    std::string Name() const override { return "holdables"; }
};

struct HoldablesParameters {
    std::int32_t HoldableId = 0;
    // Starts as ExistentHoldable, the enumerator with value 0, so an origin left unset can't be
    // told from a real ExistentHoldable.
    HoldablesEvent::HoldableOriginType Origin{};
};

// Defined after the struct, whose members it reads, and inline because several sources may include
// this header.
inline HoldablesEvent::HoldablesEvent(const HoldablesParameters& parameters) {
    using Vostra::VXCore::Analytics::AnalyticsExtensions;
    Parameters.Add("holdableId", AnalyticsExtensions::IntToParameterString(parameters.HoldableId));
    Parameters.Add("origin", Engine::ToText(parameters.Origin));
}

}
