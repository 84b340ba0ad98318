#pragma once

#include "localization/LocalizationSystem.h"
#include "support/UiTest.h"

// A test with a few texts of the game: the units of time, and a "greeting" with a placeholder.
class LocalizedUiTest : public UiTest {
protected:
    LocalizedUiTest() {
        using QLCore::Localization::LocalizationService;
        using Quenlow::Zimbary::Localization::LocalizationSystem;
        Engine::AssetOf(BuildSettings);
        LocalizationService::Instance()->TryInitializeLocalizationMap("en");
        Quenlow::Zimbary::Gameplay::Utils::ServiceLocator::Add(
            Engine::Make<LocalizationSystem>(LocalizationService::Instance()));
    }

private:
    static void BuildConnection(QLCore::Localization::LocalizationConnectionData& data) {
        data.localizationSource = {{"main", ""}};
    }

    static void BuildTables(QLCore::Localization::SerializedLocalizationData& data) {
        data.SetRawLocalization({{"main", {{"en",
                                              R"(<r>
                    <s name="TimeAbbreviationSeconds">s</s>
                    <s name="TimeAbbreviationMinutes">m</s>
                    <s name="TimeAbbreviationHours">hr</s>
                    <s name="TimeAbbreviationDays">d</s>
                    <s name="greeting">Hello {0}!</s>
                </r>)"}}}});
    }

    static void BuildSettings(QLCore::Localization::LocalizationSettings& settings) {
        settings._connectionData = Engine::AssetOf(BuildConnection);
        settings._embeddedLocalizationData = Engine::AssetOf(BuildTables);
        settings._skipRemote = true;
    }
};
