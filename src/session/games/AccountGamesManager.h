#pragma once

#include "foundation/scene/VXComponentSingleton.h"
#include "session/games/AccountGamesStatus.h"
#include "session/games/GamesIdentityPlugin.h"

#include <optional>

namespace Vostra::VXCore::AccountGamesIdentityProvider {

using StatusCallback = Engine::Callback<void(const Data::AccountGamesStatus& status)>;
using TextCallback = Engine::Callback<void(const std::optional<std::string>& text)>;
using BoolCallback = Engine::Callback<void(bool isSo)>;

// Signs the player in with a games account. All callbacks may be empty.
class IGamesIdentityProvider {
public:
    virtual ~IGamesIdentityProvider() = default;
    virtual void Init(StatusCallback callback) = 0;
    // Signs in, and shows the player a dialog for that.
    virtual void SignIn(StatusCallback callback) = 0;
    // Signs in without a dialog.
    virtual void SilentSignIn(StatusCallback callback) = 0;
    virtual void SignOut(StatusCallback callback) = 0;
    // Links the games account to the account of the stored token, so that the player can sign in with it,
    // too.
    virtual void LinkCredentials(StatusCallback callback) = 0;
    // Gives the stored auth token of the backend platform, or none.
    virtual void GetAuthSession(TextCallback callback) = 0;
    virtual void SetAuthSession(const std::string& token) = 0;
    virtual void HasGamesApp(BoolCallback callback) = 0;
    virtual void IsAuthenticatedWithGames(BoolCallback callback) = 0;
    virtual void GetGamesPlayerId(TextCallback callback) = 0;
};

namespace Hurlon {

// Signs in by the backend platform's plug-in.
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

// Gives access to the provider of the games account. It must be in a scene that is loaded before the player
// signs in.
class AccountGamesManager final : public VXComponentSingleton<AccountGamesManager> {
public:
    // Must implement IGamesIdentityProvider.
    Engine::Handle<Engine::Component> _gamesSdkProvider;

    void OnCreated() override;

    IGamesIdentityProvider& GamesSdk() const { return *_gamesSdk; }

private:
    Engine::Handle<IGamesIdentityProvider> _gamesSdk;
};

}
