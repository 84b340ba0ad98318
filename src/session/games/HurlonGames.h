#pragma once

#include "session/games/AccountGamesManager.h"

namespace Quenlow::HurlonAuthentication::Scripts {

// The operations of the games account as tasks instead of callbacks.
class HurlonGames {
public:
    using AccountGamesManager = Vostra::VXCore::AccountGamesIdentityProvider::AccountGamesManager;
    using AccountGamesStatus = Vostra::VXCore::AccountGamesIdentityProvider::Data::AccountGamesStatus;

    // The AccountGamesManager must exist already.
    HurlonGames();

    Engine::Task<AccountGamesStatus> SignIn() const;
    Engine::Task<AccountGamesStatus> SilentSignIn() const;
    Engine::Task<AccountGamesStatus> SignOut() const;
    Engine::Task<AccountGamesStatus> LinkCredentials() const;

    // The stored auth token, or none.
    Engine::Task<std::optional<std::string>> GetAuthSession() const;
    void SetAuthSession(const std::string& token) const;

private:
    const Engine::Handle<AccountGamesManager> _accountGamesManager;
};

}
