/*
 * Wraps the callback operations of the games account in tasks that callers can await. The sign-in
 * methods, sign-out, linking and reading the token pass a member function pointer to one helper,
 * which completes a task from the callback. A refused operation is therefore a normal result with
 * an error status or no text, not an exception.
 */
#include "session/games/HurlonGames.h"

namespace Quenlow::HurlonAuthentication::Scripts {

using Vostra::VXCore::AccountGamesIdentityProvider::IGamesIdentityProvider;

namespace {

// Calls an operation. The task ends with the first answer.
template <class Answer, class Callback>
Engine::Task<Answer> Run(
    const HurlonGames::AccountGamesManager& manager, void (IGamesIdentityProvider::*operation)(Callback)) {
    // The lambda holds its own copy of the source, since the answer may come after this function
    // has returned. If it comes during the call, the returned task is already complete.
    const Engine::TaskSource<Answer> source;
    (manager.GamesSdk().*operation)([source](const Answer& answer) { source.TrySetResult(answer); });
    return source.Task();
}

}

HurlonGames::HurlonGames()
    : _accountGamesManager(AccountGamesManager::Instance()) {
    // Nobody waits for this result, hence the empty callback.
    _accountGamesManager->GamesSdk().Init(nullptr);
}

Engine::Task<HurlonGames::AccountGamesStatus> HurlonGames::SignIn() const {
    return Run<AccountGamesStatus>(*_accountGamesManager, &IGamesIdentityProvider::SignIn);
}

Engine::Task<HurlonGames::AccountGamesStatus> HurlonGames::SilentSignIn() const {
    return Run<AccountGamesStatus>(*_accountGamesManager, &IGamesIdentityProvider::SilentSignIn);
}

Engine::Task<HurlonGames::AccountGamesStatus> HurlonGames::SignOut() const {
    return Run<AccountGamesStatus>(*_accountGamesManager, &IGamesIdentityProvider::SignOut);
}

Engine::Task<HurlonGames::AccountGamesStatus> HurlonGames::LinkCredentials() const {
    return Run<AccountGamesStatus>(*_accountGamesManager, &IGamesIdentityProvider::LinkCredentials);
}

Engine::Task<std::optional<std::string>> HurlonGames::GetAuthSession() const {
    return Run<std::optional<std::string>>(*_accountGamesManager, &IGamesIdentityProvider::GetAuthSession);
}

void HurlonGames::SetAuthSession(const std::string& token) const {
    _accountGamesManager->GamesSdk().SetAuthSession(token);
}

}
