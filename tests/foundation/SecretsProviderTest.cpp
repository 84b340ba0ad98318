/*
 * Tests how secrets are read from a text bundle among the resources and how KeyManager looks them
 * up by name. A test packs a bundle before the first lookup, since the provider keeps what it has
 * read until Reload(). Problems are reported through the log, so the tests compare the logged
 * messages as well as the values.
 */
#include "foundation/security/SecretsProvider.h"
#include "engine/device/Resources.h"
#include "foundation/security/KeyManager.h"
#include "support/EngineTest.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::Utils;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class SecretsProviderTest : public EngineTest {
protected:
    // Several tests provoke errors on purpose; they are still recorded for Logged() but do not
    // clutter the output.
    SecretsProviderTest() { Engine::Log::SetPrinted(false); }

    static void Pack(std::string bundle) {
        Engine::Part<Engine::Resources>().Add("SecretsBundle", std::move(bundle));
    }
};

TEST_F(SecretsProviderTest, ReadsTheBundleLineByLine) {
    // A line is split at its first "=", and blanks and the carriage return around both halves are
    // dropped. Comments, even indented ones, and lines without a name or without "=" yield
    // nothing.
    Pack("# a = comment\r\n"
         "  # b=another\n"
         "=nameless\n"
         "no value\n"
         "plain = one = two \r\n"
         "quoted=\" a b \"\n"
         "mixed='x\"\n"
         "quote=\"\n"
         "twice=first\n"
         "twice=''second''\n");
    // One pair of equal quotes is removed, which protects the blanks inside. Unequal quotes and a
    // lone quote stay, and of two lines with the same name the last one counts.
    for (const auto& [name, value] : std::map<std::string, std::string>{{"plain", "one = two"},
             {"quoted", " a b "}, {"mixed", "'x\""}, {"quote", "\""}, {"twice", "'second'"}})
        EXPECT_EQ(SecretsProvider::GetSecret(name), value) << name;
    // The missing names come back in the order in which they were asked for.
    EXPECT_THAT(SecretsProvider::ValidateRequired({"no value", "plain", "# a", "a"}),
        ElementsAre("no value", "# a", "a"));
    EXPECT_THAT(Logged(Engine::LogLevel::Error),
        ElementsAre("[SecretsProvider] Missing 3 required secret(s): no value, # a, a"));
    EXPECT_THAT(SecretsProvider::ValidateRequired({"plain"}), IsEmpty());
}

TEST_F(SecretsProviderTest, FindsNamesThatAreListedByTheirHash) {
    // SHA-256 of the salt and the name "hidden".
    const std::string hash = SecretsProvider::ComputeHash("hidden");
    EXPECT_EQ(hash, "c83b818b0283f799dcddae88fcca6bd8fe81b7c7167d771d9efbb8afc50eb5bd");
    EXPECT_EQ(SecretsProvider::ComputeHash(""), "");
    Pack(hash + "=by hash");
    EXPECT_EQ(SecretsProvider::GetSecret("hidden"), "by hash");
    Pack("hidden=by name\n" + hash + "=by hash");
    EXPECT_EQ(SecretsProvider::GetSecret("hidden"), "by hash") << "The bundle is read once.";
    SecretsProvider::Reload();
    // When both forms are listed, the plain name is preferred to the hash.
    EXPECT_EQ(SecretsProvider::GetSecret("hidden"), "by name");
}

TEST_F(SecretsProviderTest, ReportsWhatIsMissingOnce) {
    EXPECT_EQ(KeyManager::GetApplicationId(KeyManager::ApplicationIds::ApplicationKey), "");
    // Repeating the lookup adds no messages: the missing bundle and the missing name are each
    // reported once.
    EXPECT_EQ(KeyManager::GetApplicationId(KeyManager::ApplicationIds::ApplicationKey), "");
    EXPECT_THAT(Logged(Engine::LogLevel::Warning),
        ElementsAre(
            "[SecretsProvider] SecretsBundle not found in Resources — the build is missing its secrets.",
            "[SecretsProvider] Secret not found: 'hurlon/application-key-android-prod' — check .env.local "
            "(Editor) "
            "or SecretsBundle (build)."));
    SecretsProvider::Reload();
    EXPECT_FALSE(SecretsProvider::HasSecret("hurlon/application-key-android-prod"));
    // Reload() also forgets what has been reported, so both warnings appear again: 2 + 2 = 4.
    EXPECT_THAT(Logged(Engine::LogLevel::Warning), SizeIs(4));
    EXPECT_FALSE(SecretsProvider::HasSecret(""));
    EXPECT_THAT(Logged(Engine::LogLevel::Error), ElementsAre("[SecretsProvider] Empty or null key."));
}

TEST_F(SecretsProviderTest, TheGameHasAKeyAndASecret) {
    Pack("hurlon/application-key-android-prod=key\nhurlon/application-secret-android-prod=secret");
    EXPECT_EQ(KeyManager::GetApplicationId(KeyManager::ApplicationIds::ApplicationKey), "key");
    EXPECT_EQ(KeyManager::GetApplicationId(KeyManager::ApplicationIds::ApplicationSecret), "secret");
    // A number cast to the id, here 7, is answered with the secret as well.
    EXPECT_EQ(KeyManager::GetApplicationId(KeyManager::ApplicationIds(7)), "secret");
}

}
