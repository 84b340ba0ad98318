#pragma once

#include "engine/core/Event.h"
#include "session/accounts/HurlonClient.h"
#include "session/accounts/SignInIntent.h"
#include "session/device/DeviceInfoManager.h"
#include "session/games/HurlonGames.h"

namespace Quenlow::HurlonAuthentication::Scripts {

// The player's account on the backend platform. Signing up or in gives an auth token, which stays on the
// device until the player signs out or the platform refuses it; for the token, the platform gives user
// sessions, which the caller keeps. Requests that fail raise a HurlonClientException.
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

    // The scene's AccountGamesManager must be there already. The address has no slash at its end.
    Hurlon(std::string applicationKey, std::string applicationSecret, bool shouldAutomaticallyLoginWithGames,
        std::string baseUrl);

    const DeviceInfo::DeviceInfoManager& DeviceInfoManager() const { return _deviceInfoManager; }

    // After each new user session.
    Engine::EventPort<void(const std::string& userToken, const std::string& userId)>&
    HurlonUserInfoUpdatedMessage() {
        return _hurlonUserInfoUpdatedMessage;
    }

    // The player has signed in with the games account.
    Engine::EventPort<void(MethodType, const std::string& origin)>& HurlonGamesSignInMessage() {
        return _hurlonGamesSignInMessage;
    }

    // --- Signing in and out ---

    // Signs in with the games account where the intent or a first start calls for it. Ends after the intent
    // has heard the result.
    Engine::Task<> SignIn(Intents::SignInIntent intent);
    Engine::Task<bool> HurlonGamesLinkCredentials();

    // Forgets the auth token; the platform hears nothing of it.
    void SignOut();

    // Whether there is a stored auth token, good or not.
    Engine::Task<bool> HasAuthSession();

    // The stored auth token or, if wanted, a new one in its place. Empty if there is none.
    Engine::Task<std::string> GetAuthToken(bool forceReissue);

    void StoreAuthToken(const std::string& token) const { _hurlonGames.SetAuthSession(token); }

    // --- Sessions ---

    // Makes a new anonymous account, unless there is a token, and begins a user session.
    Engine::Task<Networking::HurlonCreateUserSessionResponse> AnonymousAuthenticate(std::string authToken);

    // Signs in to the account of this address, and gives its auth token.
    Engine::Task<std::string> CreateAuthSessionAsync(std::string email, std::string password);

    // An empty token stands for the stored one. If the platform refuses the one that is stored, it is
    // forgotten.
    Engine::Task<Networking::HurlonCreateUserSessionResponse> CreateUserSessionAsync(std::string authToken);

    // --- Ways to sign in ---

    // Lets the address be used to sign in, without signing in.
    Engine::Task<Networking::HurlonEmailSignUpResponse> EmailSignUp(std::string email, std::string password);

    // Adds the address to the account of the user token.
    Engine::Task<Networking::HurlonAddNewEmailCredentialResponse> AddNewEmailCredential(
        std::string email, std::string password, std::string userToken);

    Engine::Task<Networking::HurlonResetEmailResponse> ResetPassword(std::string email);

    // Both begin a user session.
    Engine::Task<Networking::HurlonGetIdentitiesResponse> GetUserIdentitiesAsync();
    // Empty if the account has none.
    Engine::Task<std::string> GetEmailAsync();

private:
    using GamesOperation = Engine::Task<HurlonGames::AccountGamesStatus> (HurlonGames::*)() const;

    Engine::Task<bool> GamesSignIn(Intents::SignInIntent intent);
    Engine::Task<bool> HurlonGamesSignIn(GamesOperation operation,
        HurlonGames::AccountGamesStatus::Enum successfulStatus, Intents::SignInIntent intent);
    Engine::Task<std::string> CreateAuthSessionAsync(std::string token);

    // Unless another one has taken its place.
    Engine::Task<> ResetAuthToken(std::string refusedToken);

    const HurlonGames _hurlonGames;
    const DeviceInfo::DeviceInfoManager _deviceInfoManager;
    const Engine::Ref<Networking::HurlonClient> _client;
    // Until a sign-in has worked, one without a token asks the player for the games account.
    bool _shouldAutomaticallyLoginWithGames;
    LoginType _loginTypeUsed = LoginType::Anonymous;
    Engine::Event<void(const std::string&, const std::string&)> _hurlonUserInfoUpdatedMessage;
    Engine::Event<void(MethodType, const std::string&)> _hurlonGamesSignInMessage;
};

}
