#pragma once

#include "engine/core/Error.h"

namespace Quenlow::HurlonAuthentication::Scripts::Networking {

// A request to the accounts service has failed.
class HurlonClientException : public Engine::Error {
public:
    HurlonClientException(std::string description, const std::string& message)
        : Error(message)
        , _description(std::move(description)) {}

    // The service's description of the failure.
    const std::string& Description() const { return _description; }

private:
    std::string _description;
};

// The service does not accept the token.
class HurlonClientUnauthorizedException final : public HurlonClientException {
public:
    using HurlonClientException::HurlonClientException;
};

// The reply did not come from the service itself, so the service is down.
class HurlonClientServerDownException final : public HurlonClientException {
public:
    using HurlonClientException::HurlonClientException;
};

// The service was down a moment ago, so the request was not sent.
class HurlonClientServerDownRetryException final : public HurlonClientException {
public:
    using HurlonClientException::HurlonClientException;
};

}
