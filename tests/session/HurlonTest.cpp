#include "engine/device/DeviceInfo.h"
#include "engine/device/KeyValueStore.h"
#include "foundation/downloads/GeolocationProvider.h"
#include "session/AccountsTest.h"

namespace {

using namespace Quenlow::HurlonAuthentication::Scripts::Networking;
using Engine::Ref;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class HurlonTest : public AccountsTest {
protected:
    static std::string StoredToken() {
        return Engine::Part<Engine::KeyValueStore>().GetText("AUTH_TOKEN_EDITOR");
    }

    // Signs in with the stored token. Returns the result.
    bool SignIn(Hurlon& account, LoginType type) {
        std::optional<bool> result;
        Await(account.SignIn({[&](bool isSignedIn) { result = isSignedIn; }, type, "test"}));
        return result.value();
    }
};

TEST_F(HurlonTest, AGuestIsRecognizedAfterARestart) {
    const Ref<Hurlon> account = Start();
    EXPECT_FALSE(Await(account->HasAuthSession()));
    std::vector<std::string> updatedUser;
    account->HurlonUserInfoUpdatedMessage().Subscribe(
        [&](const std::string& userToken, const std::string& userId) { updatedUser = {userToken, userId}; });
    const HurlonCreateUserSessionResponse first = Await(account->AnonymousAuthenticate(""));
    EXPECT_THAT(updatedUser, ElementsAre(first.userToken, first.userId));
    EXPECT_EQ(Server->UserOf(first.userToken), first.userId);
    EXPECT_EQ(Await(account->GetEmailAsync()), "");

    RestartServer();
    const Ref<Hurlon> later = Start();
    EXPECT_TRUE(Await(later->HasAuthSession()));
    const HurlonCreateUserSessionResponse second = Await(later->CreateUserSessionAsync(""));
    EXPECT_EQ(second.userId, first.userId);
    EXPECT_NE(second.userToken, first.userToken);

    later->SignOut();
    EXPECT_FALSE(Await(later->HasAuthSession()));
    EXPECT_NE(Await(later->AnonymousAuthenticate("")).userId, first.userId);
}

TEST_F(HurlonTest, AGuestCanGetAnEmailAddressAndSignInWithIt) {
    const Ref<Hurlon> account = Start();
    const HurlonCreateUserSessionResponse guest = Await(account->AnonymousAuthenticate(""));
    Await(account->EmailSignUp("Ana@example.com", "right"));
    EXPECT_THAT(FailureOf(account->AddNewEmailCredential("Ana@example.com", "wrong", guest.userToken)),
        HasSubstr("REGISTERED"));
    Await(account->AddNewEmailCredential("Ana@example.com", "right", guest.userToken));
    EXPECT_EQ(Await(account->GetEmailAsync()), "ana@example.com");
    // The look-up of the email address has begun a session of its own. The first session stays valid.
    EXPECT_EQ(Server->UserOf(guest.userToken), guest.userId);

    account->SignOut();
    RestartServer();
    const Ref<Hurlon> later = Start();
    Await(later->CreateAuthSessionAsync("ana@example.com", "right"));
    EXPECT_EQ(Await(later->CreateUserSessionAsync("")).userId, guest.userId);
    EXPECT_THAT(FailureOf(later->EmailSignUp("ana@EXAMPLE.com", "other")), HasSubstr("REGISTERED"));
    EXPECT_THAT(Logged(Engine::LogLevel::Info), Contains(HasSubstr("ALREADY_REGISTERED")));
}

TEST_F(HurlonTest, WrongCredentialsAreRefusedAlikeAndKeepTheStoredToken) {
    const Ref<Hurlon> account = Start();
    Await(account->AnonymousAuthenticate(""));
    const std::string token = StoredToken();
    Await(account->EmailSignUp("ana@example.com", "right"));
    std::vector<std::string> descriptions;
    for (const char* email : {"ana@example.com", "nobody@example.com"}) {
        const auto attempt = account->CreateAuthSessionAsync(email, "wrong");
        TurnUntil([&] { return attempt.IsCompleted(); });
        try {
            (void)attempt.Get();
        } catch (const HurlonClientException& failure) {
            descriptions.push_back(failure.Description());
        }
    }
    EXPECT_THAT(descriptions, ElementsAre("The email or password is incorrect", descriptions.back()));
    EXPECT_EQ(StoredToken(), token);
    Await(account->ResetPassword("nobody@example.com"));
}

TEST_F(HurlonTest, ARefusedTokenIsRemovedUnlessThereIsANewOne) {
    const Ref<Hurlon> account = Start();
    Await(account->AnonymousAuthenticate(""));
    const std::string current = StoredToken();
    EXPECT_THROW((void)Await(account->CreateUserSessionAsync("old")), HurlonClientUnauthorizedException);
    EXPECT_EQ(StoredToken(), current);

    const std::string reissued = Await(account->GetAuthToken(true));
    EXPECT_NE(reissued, current);
    EXPECT_EQ(StoredToken(), reissued);
    EXPECT_THROW((void)Await(account->CreateUserSessionAsync(current)), HurlonClientUnauthorizedException);
    EXPECT_EQ(Await(account->GetAuthToken(false)), reissued);

    // The server has lost its accounts.
    Server.reset();
    std::filesystem::remove(AccountsFile());
    RestartServer();
    const Ref<Hurlon> later = Start();
    EXPECT_THROW((void)Await(later->CreateUserSessionAsync("")), HurlonClientUnauthorizedException);
    EXPECT_EQ(StoredToken(), "");
    Engine::Part<Engine::KeyValueStore>().SetText("AUTH_TOKEN_EDITOR", "stale");
    EXPECT_EQ(Await(later->GetAuthToken(true)), "");
    EXPECT_EQ(StoredToken(), "");
}

TEST_F(HurlonTest, WithoutAGamesAccountOnlyAStoredTokenSignsIn) {
    const Ref<Hurlon> account = Start();
    EXPECT_FALSE(SignIn(*account, LoginType::Anonymous));
    Await(account->AnonymousAuthenticate(""));
    EXPECT_TRUE(SignIn(*account, LoginType::Email));
    EXPECT_FALSE(SignIn(*account, LoginType::Games));
    EXPECT_FALSE(Await(account->HurlonGamesLinkCredentials()));
}

TEST_F(HurlonTest, ARequestWithAWrongSignatureIsRefusedButKeepsTheToken) {
    const Ref<Hurlon> account = Start();
    Await(account->AnonymousAuthenticate(""));
    const std::string token = StoredToken();
    const auto stranger = Engine::Make<Hurlon>("key", "guessed", true, Server->Url());
    EXPECT_EQ(FailureOf(stranger->CreateUserSessionAsync("")), "WRONG_SIGNATURE");
    const auto other = Engine::Make<Hurlon>("other", "secret", true, Server->Url());
    EXPECT_EQ(FailureOf(other->CreateUserSessionAsync("")), "WRONG_SIGNATURE");
    EXPECT_EQ(StoredToken(), token);
}

TEST_F(HurlonTest, OnlyItsOwnerCanReadTheServersFileAndItHoldsNoSecrets) {
    const Ref<Hurlon> account = Start();
    Await(account->AnonymousAuthenticate(""));
    Await(account->EmailSignUp("ana@example.com", "pass-word"));
    const std::string content = Engine::ReadTextFile(AccountsFile());
    EXPECT_THAT(content, HasSubstr("ana@example.com"));
    EXPECT_THAT(content, Not(HasSubstr("pass-word")));
    EXPECT_THAT(content, Not(HasSubstr(StoredToken())));
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(AccountsFile()).permissions(), perms::owner_read | perms::owner_write);
}

TEST_F(HurlonTest, RequestsDescribeTheDevice) {
    auto& device = Engine::Part<Engine::DeviceInfo>();
    device.SetSystemLanguage("pt");
    device.SetSystemCountry("");
    device.SetAppVersion("1.2");
    const std::string info = Engine::ToJson(Start()->DeviceInfoManager().Extract());
    EXPECT_THAT(info, testing::StartsWith(R"({"platform":"ANDROID","system":"Linux","systemVersion":")"));
    EXPECT_THAT(info, HasSubstr(R"(","appVersion":"1.2","pushToken":"Unknown","timezone":")"));
    EXPECT_THAT(info, testing::EndsWith(R"(","language":"pt","country":"Unknown"})"));
}

TEST_F(HurlonTest, TheServerReportsThePlayersCountry) {
    using namespace Quenlow::QLCore::Utils::HttpUtils;
    Engine::Part<GeolocationSettings>().BaseURL = Server->Url() + "/";
    const auto location = Await(Engine::Make<GeolocationProvider>()->GetGeolocation());
    EXPECT_EQ(location.address, "127.0.0.1");
    EXPECT_EQ(location.country, "PT");
}

}
