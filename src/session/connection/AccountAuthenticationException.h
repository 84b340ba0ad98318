#pragma once

#include "session/accounts/HurlonClientException.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::Connection {

// The accounts service did not let the player sign up or in; its words tell why. Its own failure is nested in
// this one.
class AccountAuthenticationException final : public Engine::Error, public std::nested_exception {
public:
    // To be made where the failure is caught.
    explicit AccountAuthenticationException(
        const HurlonAuthentication::Scripts::Networking::HurlonClientException& failure)
        : Error(std::string(failure.what()) + ": " + failure.Description()) {}
};

// Ends as the request does, but raises its refusal as an AccountAuthenticationException.
template <class T>
Engine::Task<T> Authenticating(Engine::Task<T> request) {
    try {
        co_return co_await request;
    } catch (const HurlonAuthentication::Scripts::Networking::HurlonClientException& failure) {
        throw AccountAuthenticationException(failure);
    }
}

}
