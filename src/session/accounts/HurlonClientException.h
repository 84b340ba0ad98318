#pragma once

#include "engine/core/Error.h"

namespace Quenlow::HurlonAuthentication::Scripts::Networking {

// A request to the accounts service has failed.
class HurlonClientException : public Engine::Error {
public:
    HurlonClientException(std::string description, const std::string& message)
        : Error(message)
        , _description(std::move(description)) {}

    // What the service says about it.
    const std::string& Description() const { return _description; }

private:
    std::string _description;
};

// The service does not accept the token.
class HurlonClientUnauthorizedException final : public HurlonClientException {
public:
    using HurlonClientException::HurlonClientException;
};

// What answered was not the service.
class HurlonClientServerDownException final : public HurlonClientException {
public:
    using HurlonClientException::HurlonClientException;
};

// That was so a moment ago, so nothing was sent.
class HurlonClientServerDownRetryException final : public HurlonClientException {
public:
    using HurlonClientException::HurlonClientException;
};

}
