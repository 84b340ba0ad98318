#include "session/connection/AccountStrategies.h"

#include "engine/values/Text.h"
#include "session/connection/AccountAuthenticationException.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;

namespace {

// The result is ignored: if the sign-in failed, the next request fails, too.
HurlonAuthentication::Scripts::Intents::SignInIntent IntentOf(Hurlon::LoginType type, std::string origin) {
    return {[](bool) {}, type, std::move(origin)};
}

}

Task<Ref<UserSession>> AnonymousStrategy::Create(Ref<Hurlon> hurlon) {
    co_return UserSession::FromResponse(co_await Authenticating(hurlon->AnonymousAuthenticate("")));
}

Task<Ref<UserSession>> AnonymousStrategy::SignIn(Ref<Hurlon> hurlon) {
    co_await Authenticating(hurlon->SignIn(IntentOf(Hurlon::LoginType::Anonymous, _origin)));
    co_return UserSession::FromResponse(co_await Authenticating(hurlon->CreateUserSessionAsync("")));
}

EmailPasswordStrategy::EmailPasswordStrategy(std::string origin, std::string email, std::string password)
    : _origin(std::move(origin))
    , _email(std::move(email))
    , _password(std::move(password)) {
    if (IsBlank(_email) || IsBlank(_password))
        throw InvalidOperationError("Both e-mail and password must be provided to authenticate");
}

Task<Ref<UserSession>> EmailPasswordStrategy::Create(Ref<Hurlon> hurlon) {
    co_await Authenticating(hurlon->EmailSignUp(_email, _password));
    co_return co_await SignIn(hurlon);
}

Task<Ref<UserSession>> EmailPasswordStrategy::SignIn(Ref<Hurlon> hurlon) {
    const std::string token = co_await Authenticating(hurlon->CreateAuthSessionAsync(_email, _password));
    co_await Authenticating(hurlon->SignIn(IntentOf(Hurlon::LoginType::Email, _origin)));
    co_return UserSession::FromResponse(co_await Authenticating(hurlon->CreateUserSessionAsync(token)));
}

}
