/*
 * Reports that a player complained about another one, with the motive and an explanation.
 */
#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player has reported another one.
class ReportPlayerEvent final : public BaseAnalyticsEvent {
public:
    ReportPlayerEvent(std::string playerUserId, std::string motive, std::string explanation) {
        // This is the player complained about, not the one who reports; the key says so, while the
        // argument's name doesn't.
        Parameters.Set("reportedPlayerId", std::move(playerUserId));
        Parameters.Set("motive", std::move(motive));
        Parameters.Set("explanation", std::move(explanation));
    }

    std::string Name() const override { return "report_player"; }
};

}
