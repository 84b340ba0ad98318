/*
 * Compares each supported language with English: the keys must be equal, and each text must have
 * the same placeholders and tags as its English counterpart. One key that the code declares is
 * also checked, so that its fallback and the English entry don't drift apart.
 */
#include "content/texts/Texts.h"
#include "localization/PrivateServerLocalizationKeyMap.h"
#include "support/EngineTest.h"

#include <regex>

namespace {

using namespace Quenlow::Zimbary::Localization;
using QLCore::Localization::LocalizationMap;
using QLCore::Localization::LocalizationSettings;
using QLCore::Localization::SerializedLocalizationData;

// The placeholders and tags in a text.
std::multiset<std::string> PartsOf(const std::string& text) {
    // In "Hi {0}, <b>go</b>" this finds {0}, <b> and </b>. The multiset ignores their order, which
    // a translation may change, but a part that is missing or doubled still shows.
    static const std::regex part(R"(\{[^}]*\}|<[^>]*>)");
    return {std::sregex_token_iterator(text.begin(), text.end(), part), {}};
}

using TextsTest = EngineTest;

TEST_F(TextsTest, EveryLanguageHasTheSameEntriesWithTheSamePlaceholdersAndTags) {
    const LocalizationSettings& settings = Engine::AssetOf(Content::BuildLocalizationSettings);
    const SerializedLocalizationData& tables = *settings._embeddedLocalizationData;
    const auto textsIn = [&](const std::string& language) {
        return LocalizationMap::FromRawData(tables.FetchRawLocalization("main", language));
    };
    const LocalizationMap english = textsIn("en");
    for (const std::string& language : settings.SupportedLanguages()) {
        const LocalizationMap texts = textsIn(language);
        EXPECT_EQ(texts.EntriesMap().Keys(), english.EntriesMap().Keys()) << language;
        for (const auto& [key, text] : texts.EntriesMap())
            EXPECT_EQ(PartsOf(text), PartsOf(english[key])) << language << ", " << key;
    }
    const LocalizationKey& leave = PrivateServerLocalizationKeyMap::UnjoinServerBodyKey;
    EXPECT_EQ(english[leave.Key()], leave.Fallback());
}

}
