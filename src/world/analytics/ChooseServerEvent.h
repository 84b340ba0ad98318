/*
 * Reports which world a player chose, as a server type and the id of a theme.
 */
#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent::ChooseThemeFlow {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The worlds that a player can choose from.
enum class ServerThemeType { Default = 0, Apocalyptic = 1 };

// The player has chosen a world.
class ChooseServerEvent final : public BaseAnalyticsEvent {
public:
    ChooseServerEvent(ServerThemeType serverType, std::int32_t themeID) {
        using Vostra::VXCore::Analytics::AnalyticsExtensions;
        // The type is formatted as an enumerator and the theme as a plain integer through the
        // analytics helper. The two are independent: nothing here checks that the theme belongs to
        // the type.
        Parameters.Add("serverType", Engine::ToText(serverType));
        Parameters.Add("theme", AnalyticsExtensions::IntToParameterString(themeID));
    }

    std::string Name() const override { return "choose_server"; }
};

}
