#pragma once

#include "engine/core/Event.h"
#include "session/accounts/HurlonClient.h"
#include "session/accounts/SignInIntent.h"
#include "session/device/DeviceInfoManager.h"
#include "session/games/HurlonGames.h"

namespace Quenlow::HurlonAuthentication::Scripts {

// The player's account on the backend platform. Signing up or in gives an auth token, which is stored on the
// device until the player signs out or the platform refuses it. With this token, the platform gives user
// sessions, which the caller keeps. Requests that fail throw HurlonClientException.
class Hurlon final : public Engine::Counted {
public:
    using LoginType = Scripts::LoginType;

    enum class MethodType {
        SignUp = 0,
        SignIn = 1,
        SignInGames = 2,
        AddNewCredential = 3,
        SignInAnonymous = 4
    };

    // The AccountGamesManager must exist already. The base URL has no slash at its end.
    Hurlon(std::string applicationKey, std::string applicationSecret, bool shouldAutomaticallyLoginWithGames,
        std::string baseUrl);

    const DeviceInfo::DeviceInfoManager& DeviceInfoManager() const { return _deviceInfoManager; }

    // Raised after each new user session.
    Engine::EventPort<void(const std::string& userToken, const std::string& userId)>&
    HurlonUserInfoUpdatedMessage() {
        return _hurlonUserInfoUpdatedMessage;
    }

    // Raised when the player has signed in with the games account.
    Engine::EventPort<void(MethodType, const std::string& origin)>& HurlonGamesSignInMessage() {
        return _hurlonGamesSignInMessage;
    }

    // --- Signing in and out ---

    // A stored token is enough to be signed in, unless the intent demands the games account. Without a token
    // the player is asked for his games account, if the constructor allowed it and no sign-in has succeeded
    // yet. The task ends after the intent's callback has got the result.
    Engine::Task<> SignIn(Intents::SignInIntent intent);
    Engine::Task<bool> HurlonGamesLinkCredentials();

    // Deletes the stored auth token. No request is sent to the platform.
    void SignOut();

    // Whether an auth token is stored, be it valid or not.
    Engine::Task<bool> HasAuthSession();

    // The stored auth token, or a new one that replaces it if forceReissue is set. Empty if there is none.
    Engine::Task<std::string> GetAuthToken(bool forceReissue);

    void StoreAuthToken(const std::string& token) const { _hurlonGames.SetAuthSession(token); }

    // --- Sessions ---

    // Begins a user session for the token. If that is empty, a new anonymous account is made first.
    Engine::Task<Networking::HurlonCreateUserSessionResponse> AnonymousAuthenticate(std::string authToken);

    // Signs in to the account with this e-mail address, and gives its auth token.
    Engine::Task<std::string> CreateAuthSessionAsync(std::string email, std::string password);

    // Begins a user session. An empty token stands for the stored one. If the platform refuses the stored
    // token, that is deleted.
    Engine::Task<Networking::HurlonCreateUserSessionResponse> CreateUserSessionAsync(std::string authToken);

    // --- Ways to sign in ---

    // Registers an e-mail address and its password for signing in, without signing in.
    Engine::Task<Networking::HurlonEmailSignUpResponse> EmailSignUp(std::string email, std::string password);

    // Adds a registered e-mail address to the account that the user token belongs to.
    Engine::Task<Networking::HurlonAddNewEmailCredentialResponse> AddNewEmailCredential(
        std::string email, std::string password, std::string userToken);

    Engine::Task<Networking::HurlonResetEmailResponse> ResetPassword(std::string email);

    // Begins a new user session.
    Engine::Task<Networking::HurlonGetIdentitiesResponse> GetUserIdentitiesAsync();
    // The e-mail address of the account, or an empty text. Begins a new user session.
    Engine::Task<std::string> GetEmailAsync();

private:
    using GamesOperation = Engine::Task<HurlonGames::AccountGamesStatus> (HurlonGames::*)() const;

    Engine::Task<bool> GamesSignIn(Intents::SignInIntent intent);
    Engine::Task<bool> HurlonGamesSignIn(GamesOperation operation,
        HurlonGames::AccountGamesStatus::Enum successfulStatus, Intents::SignInIntent intent);
    Engine::Task<std::string> CreateAuthSessionAsync(std::string token);

    // Deletes the stored token, unless another one has replaced the refused one.
    Engine::Task<> ResetAuthToken(std::string refusedToken);

    const HurlonGames _hurlonGames;
    const DeviceInfo::DeviceInfoManager _deviceInfoManager;
    const Engine::Ref<Networking::HurlonClient> _client;
    // Whether SignIn asks the player for the games account if there is no stored token. Cleared after the
    // first successful sign-in.
    bool _shouldAutomaticallyLoginWithGames;
    LoginType _loginTypeUsed = LoginType::Anonymous;
    Engine::Event<void(const std::string&, const std::string&)> _hurlonUserInfoUpdatedMessage;
    Engine::Event<void(MethodType, const std::string&)> _hurlonGamesSignInMessage;
};

}
