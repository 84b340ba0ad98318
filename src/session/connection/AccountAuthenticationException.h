#pragma once

#include "session/accounts/HurlonClientException.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::Connection {

// The accounts service refused to sign the player up or in. The message has the service's reason; the
// original exception is nested.
class AccountAuthenticationException final : public Engine::Error, public std::nested_exception {
public:
    // Must be constructed in the handler that has caught the failure.
    explicit AccountAuthenticationException(
        const HurlonAuthentication::Scripts::Networking::HurlonClientException& failure)
        : Error(std::string(failure.what()) + ": " + failure.Description()) {}
};

// Ends as the request does, but turns a HurlonClientException into an AccountAuthenticationException.
template <class T>
Engine::Task<T> Authenticating(Engine::Task<T> request) {
    try {
        co_return co_await request;
    } catch (const HurlonAuthentication::Scripts::Networking::HurlonClientException& failure) {
        throw AccountAuthenticationException(failure);
    }
}

}
