#pragma once

#include "foundation/scene/VXComponentSingleton.h"
#include "session/games/AccountGamesStatus.h"
#include "session/games/GamesIdentityPlugin.h"

#include <optional>

namespace Vostra::VXCore::AccountGamesIdentityProvider {

using StatusCallback = Engine::Callback<void(const Data::AccountGamesStatus& status)>;
using TextCallback = Engine::Callback<void(const std::optional<std::string>& text)>;
using BoolCallback = Engine::Callback<void(bool isSo)>;

// Knows the player by a games account. Every callback may be none.
class IGamesIdentityProvider {
public:
    virtual ~IGamesIdentityProvider() = default;
    virtual void Init(StatusCallback callback) = 0;
    // Asks the player.
    virtual void SignIn(StatusCallback callback) = 0;
    virtual void SilentSignIn(StatusCallback callback) = 0;
    virtual void SignOut(StatusCallback callback) = 0;
    // Lets the player sign in to the account of the stored token by the games account, too.
    virtual void LinkCredentials(StatusCallback callback) = 0;
    // The backend platform's auth token, or none.
    virtual void GetAuthSession(TextCallback callback) = 0;
    virtual void SetAuthSession(const std::string& token) = 0;
    virtual void HasGamesApp(BoolCallback callback) = 0;
    virtual void IsAuthenticatedWithGames(BoolCallback callback) = 0;
    virtual void GetGamesPlayerId(TextCallback callback) = 0;
};

namespace Hurlon {

// Does it by the maker's plug-in.
class HurlonGamesIdentityProviderImpl final : public Engine::Component, public IGamesIdentityProvider {
public:
    void OnCreated() override;

    void Init(StatusCallback callback) override;
    void SignIn(StatusCallback callback) override;
    void SilentSignIn(StatusCallback callback) override;
    void SignOut(StatusCallback callback) override;
    void LinkCredentials(StatusCallback callback) override;
    void GetAuthSession(TextCallback callback) override;
    void SetAuthSession(const std::string& token) override;
    void HasGamesApp(BoolCallback callback) override;
    void IsAuthenticatedWithGames(BoolCallback callback) override;
    void GetGamesPlayerId(TextCallback callback) override;

private:
    using Status = Data::AccountGamesStatus::Enum;

    void CallForStatus(const char* operation, Status success, Status failure, StatusCallback callback);
    void CallForText(const char* operation, TextCallback callback);
    void CallForBool(const char* operation, BoolCallback callback);

    Engine::Ref<IHurlonAccountGamesIdentityProviderPlugin> _hurlonGamesIdentityProviderPlugin;
};

}

// Where the games account is found; stands in a scene that is loaded before anybody signs in.
class AccountGamesManager final : public VXComponentSingleton<AccountGamesManager> {
public:
    // A component that is an IGamesIdentityProvider.
    Engine::Handle<Engine::Component> _gamesSdkProvider;

    void OnCreated() override;

    IGamesIdentityProvider& GamesSdk() const { return *_gamesSdk; }

private:
    Engine::Handle<IGamesIdentityProvider> _gamesSdk;
};

}
