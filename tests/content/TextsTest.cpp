#include "content/texts/Texts.h"
#include "engine/values/Text.h"
#include "localization/PrivateServerLocalizationKeyMap.h"
#include "support/EngineTest.h"

namespace {

using namespace Quenlow::Zimbary::Localization;
using QLCore::Localization::LocalizationMap;

// The placeholders in a text.
std::set<std::string> PlaceholdersIn(const std::string& text) {
    std::set<std::string> places;
    for (int i = 0; i < 10; ++i) {
        if (Engine::Contains(text, "{" + std::to_string(i)))
            places.insert(std::to_string(i));
    }
    return places;
}

TEST(Texts, EveryLanguageHasTheSameEntriesWithTheSamePlaceholders) {
    const LocalizationMap english = LocalizationMap::FromRawData({"main", Content::EnglishTexts});
    const LocalizationMap portuguese = LocalizationMap::FromRawData({"main", Content::PortugueseTexts});
    EXPECT_EQ(english.EntriesMap().Keys(), portuguese.EntriesMap().Keys());
    for (const auto& [key, text] : english.EntriesMap())
        EXPECT_EQ(PlaceholdersIn(text), PlaceholdersIn(portuguese[key])) << key;
    const LocalizationKey& leave = PrivateServerLocalizationKeyMap::UnjoinServerBodyKey;
    EXPECT_EQ(english[leave.Key()], leave.Fallback());
}

}
