#include "localization/PrivateServerLocalizationKeyMap.h"
#include "localization/TestTexts.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Localization;
using Quenlow::Zimbary::Gameplay::Utils::MissingServiceError;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

class LocalizationKeyTest : public EngineTest {
protected:
    LocalizationKeyTest() { TestTexts::Use("<s name=\"price\">{0} of {1:N0} {{coins}}</s>"); }
};

TEST_F(LocalizationKeyTest, PutsParametersInTheirPlaces) {
    const LocalizationKey price("price", "");
    EXPECT_EQ(price.Localize(5, 12000), "5 of 12,000 {coins}");
    EXPECT_EQ(price.Localize(std::vector<std::string>{"5", "6"}), "5 of 6 {coins}");
    EXPECT_EQ(price.Localize(), "{0} of {1:N0} {{coins}}") << "without parameters nothing is formatted";
    EXPECT_EQ(price.Localize(std::vector<std::string>()), "{0} of {1:N0} {{coins}}");
    EXPECT_THROW(price.Localize(5), FormatError);
    EXPECT_EQ(LocalizationKey("missing", "{0}!").Localize("Hey"), "Hey!");
}

TEST_F(LocalizationKeyTest, AnEmptyKeyGivesItsFallback) {
    const LocalizationKey empty("", "Nothing");
    EXPECT_FALSE(empty.IsValid());
    EXPECT_EQ(empty.Localize(), "Nothing");
    EXPECT_EQ(empty.ToString(), "[, Fallback=Nothing]");
    EXPECT_TRUE(PrivateServerLocalizationKeyMap::ProfaneNameKey.IsValid());
    ServiceLocator::Remove<LocalizationSystem>(Quenlow::Zimbary::Gameplay::Utils::AutoDispose::Yes);
    EXPECT_THROW(empty.Localize(), MissingServiceError);
}

}
