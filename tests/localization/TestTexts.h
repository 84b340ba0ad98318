#pragma once

#include "localization/LocalizationSystem.h"
#include "support/ReplaceService.h"

// The English texts of a test, which its code reads as the game does.
class TestTexts {
public:
    // Uses these rows of a table, like <s name="yes">Yes</s>. All other texts show their fallbacks.
    static void Use(const std::string& rows = "") {
        Engine::AssetOf(BuildTables).SetRawLocalization({{"main", {{"en", "<r>" + rows + "</r>"}}}});
        const auto texts =
            Engine::Make<QLCore::Localization::LocalizationService>(Engine::AssetOf(BuildSettings));
        texts->TryInitializeLocalizationMap("en");
        ReplaceService(Engine::Make<Quenlow::Zimbary::Localization::LocalizationSystem>(texts));
    }

private:
    static void BuildSources(QLCore::Localization::LocalizationConnectionData& data) {
        data.localizationSource = {{"main", ""}};
    }

    static void BuildTables(QLCore::Localization::SerializedLocalizationData&) {}

    static void BuildSettings(QLCore::Localization::LocalizationSettings& settings) {
        settings._connectionData = Engine::AssetOf(BuildSources);
        settings._embeddedLocalizationData = Engine::AssetOf(BuildTables);
        settings._skipRemote = true;
    }
};
