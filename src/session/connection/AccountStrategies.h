#pragma once

#include "session/accounts/Hurlon.h"
#include "session/connection/UserSession.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using HurlonAuthentication::Scripts::Hurlon;

// A way of signing in to an account. If the service refuses, the tasks fail with
// AccountAuthenticationException.
class IAccountStrategy {
public:
    virtual ~IAccountStrategy() = default;

    // Makes a new account.
    virtual Engine::Task<Engine::Ref<UserSession>> Create(Engine::Ref<Hurlon> hurlon) = 0;
    // Signs in to an existing account.
    virtual Engine::Task<Engine::Ref<UserSession>> SignIn(Engine::Ref<Hurlon> hurlon) = 0;
};

// Signs in as a guest, whose account can only be used on this device.
class AnonymousStrategy final : public Engine::Counted, public IAccountStrategy {
public:
    // The origin names the screen that makes the request.
    explicit AnonymousStrategy(std::string origin)
        : _origin(std::move(origin)) {}

    Engine::Task<Engine::Ref<UserSession>> Create(Engine::Ref<Hurlon> hurlon) override;
    Engine::Task<Engine::Ref<UserSession>> SignIn(Engine::Ref<Hurlon> hurlon) override;

private:
    const std::string _origin;
};

class EmailPasswordStrategy final : public Engine::Counted, public IAccountStrategy {
public:
    // Throws InvalidOperationError if the address or the password is blank.
    EmailPasswordStrategy(std::string origin, std::string email, std::string password);

    Engine::Task<Engine::Ref<UserSession>> Create(Engine::Ref<Hurlon> hurlon) override;
    Engine::Task<Engine::Ref<UserSession>> SignIn(Engine::Ref<Hurlon> hurlon) override;

private:
    const std::string _origin;
    const std::string _email;
    const std::string _password;
};

}
