#include "engine/device/ScriptedPlugin.h"
#include "session/AccountsTest.h"

namespace {

using namespace Vostra::VXCore::AccountGamesIdentityProvider;
using Data::AccountGamesStatus;
using Engine::PluginArguments;
using Engine::PluginValue;
using Plugin =
    Vostra::VXCore::AccountGamesIdentityProvider::Hurlon::HurlonAccountGamesIdentityProviderPluginAndroid;
using testing::ElementsAre;
using testing::IsEmpty;

// A device with a games account. The test decides how its plug-in answers.
class GamesAccountTest : public AccountsTest {
protected:
    GamesAccountTest() {
        const auto plugin = Engine::Make<Engine::ScriptedPlugin>();
        for (const char* operation : {"startSdk", "signIn", "silentSignIn", "signOut", "linkCredentials"}) {
            plugin->On(operation, [this, operation](const PluginArguments& arguments) {
                Calls.emplace_back(operation);
                return Reply(arguments, Works, "");
            });
        }
        plugin->On("getAuthSession",
            [this](const PluginArguments& arguments) { return Reply(arguments, !Token.empty(), Token); });
        plugin->On("setAuthSession", [this](const PluginArguments& arguments) {
            Token = std::get<std::string>(arguments.at(0));
            return PluginValue();
        });
        Engine::Part<Engine::PluginBridge>().Register(
            std::string(Plugin::PackageName) + "." + Plugin::ClassName, plugin);
    }

    static PluginValue Reply(const PluginArguments& arguments, bool isSuccess, const std::string& text) {
        Engine::SendMessageTo(std::get<std::string>(arguments.at(0)),
            std::get<std::string>(arguments.at(isSuccess ? 1 : 2)), text);
        return {};
    }

    // Signs in. Returns the result that the intent's handler got.
    bool SignIn(Hurlon& account, LoginType type) {
        Calls.clear();
        std::optional<bool> result;
        Await(account.SignIn({[&](bool isSignedIn) { result = isSignedIn; }, type, "test"}));
        return result.value();
    }

    std::vector<std::string> Calls;
    std::string Token;
    bool Works = true;
};

TEST_F(GamesAccountTest, TheFirstSignInAsksForTheGamesAccountUntilItWorks) {
    const auto account = Start();
    std::vector<std::string> messages;
    account->HurlonGamesSignInMessage().Subscribe([&](Hurlon::MethodType type, const std::string& origin) {
        messages.push_back(Engine::ToText(type) + " " + origin);
    });
    EXPECT_THAT(Calls, ElementsAre("startSdk"));
    Works = false;
    EXPECT_FALSE(SignIn(*account, LoginType::Anonymous));
    EXPECT_THAT(messages, IsEmpty());
    Works = true;
    EXPECT_TRUE(SignIn(*account, LoginType::Anonymous));
    EXPECT_THAT(Calls, ElementsAre("signIn"));
    EXPECT_THAT(messages, ElementsAre("SignInGames test"));
    EXPECT_FALSE(SignIn(*account, LoginType::Games));
    EXPECT_THAT(Calls, IsEmpty());

    EXPECT_FALSE(SignIn(*Start(false), LoginType::Games));
    EXPECT_THAT(Calls, IsEmpty());
}

TEST_F(GamesAccountTest, AStoredTokenIsEnoughForAllOtherSignIns) {
    Token = "stored";
    const auto account = Start();
    EXPECT_TRUE(SignIn(*account, LoginType::Email));
    EXPECT_THAT(Calls, IsEmpty());
    account->SignOut();
    EXPECT_THAT(Calls, IsEmpty());
    EXPECT_EQ(Token, "");

    Token = "stored";
    Works = false;
    EXPECT_FALSE(SignIn(*account, LoginType::Games));
    EXPECT_THAT(Calls, ElementsAre("silentSignIn"));
    // Signing out of the games account depends on the wanted login type, not on the result.
    account->SignOut();
    EXPECT_THAT(Calls, ElementsAre("silentSignIn", "signOut"));
}

TEST_F(GamesAccountTest, LinkingReportsWhetherItWorked) {
    const auto account = Start();
    EXPECT_TRUE(Await(account->HurlonGamesLinkCredentials()));
    Works = false;
    EXPECT_FALSE(Await(account->HurlonGamesLinkCredentials()));
    EXPECT_EQ(AccountGamesStatus::GetMessage(static_cast<AccountGamesStatus::Enum>(12)), "Unknown Error");
}

TEST_F(GamesAccountTest, AManagerWithoutAProviderLogsAnError) {
    class Other : public Engine::Component {};

    Engine::SceneNode& node = Engine::NewNode("Accounts");
    node.SetActive(false);
    node.Add<AccountGamesManager>()._gamesSdkProvider = node.Add<Other>();
    node.SetActive(true);
    EXPECT_THAT(Logged(Engine::LogLevel::Exception),
        ElementsAre(testing::HasSubstr("AccountManager requires an IGamesIdentityProvider implementation.")));
}

}
