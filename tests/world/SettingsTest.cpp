/*
 * Checks that settings hand out a section by its exact class and refuse two sections of the same
 * class.
 */
#include "world/configuration/Settings.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Configuration;

namespace {

struct Plain : SettingsSection {
    // The three values differ, so the result 3 shows which one was picked.
    PerEnvironmentConfiguration<int> Port{1, 2, 3};
};

struct Special : Plain {};

void Build(Settings& settings) {
    // The empty entry must be skipped, and the derived section must not answer for its base class.
    settings._configurationSections = {nullptr, Make<Special>()};
}

void BuildDoubled(Settings& settings) {
    settings._configurationSections = {Make<Plain>(), Make<Plain>()};
}

}

class SettingsAssetTest : public EngineTest {};

TEST_F(SettingsAssetTest, ASectionIsFoundByItsOwnClassOnly) {
    // Without settings the lookup throws, but a section missing from existing settings gives an
    // empty result.
    EXPECT_THROW(Settings::Get<Plain>(), MissingReferenceError);
    AssetOf(Build);
    EXPECT_FALSE(Settings::Get<Plain>());
    EXPECT_EQ(Settings::Get<Special>()->Port, 3);

    EXPECT_THROW(AssetOf(BuildDoubled), ArgumentError);
    EXPECT_TRUE(Settings::Get<Special>()) << "invalid settings don't replace the former ones";
}
