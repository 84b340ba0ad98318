#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Json.h"
#include "privateserver/api/PrivateServerPlatformAPIError.h"

#include <initializer_list>
#include <map>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// One call to a service of private servers.
struct PrivateServerPlatformAPIRequest {
    // Below the service's address, without a slash in front: see PathOf.
    std::string Endpoint;
    // What the call fails with, by the reply's status. Any other is a PrivateServerPlatformAPIError.
    std::map<long, std::exception_ptr> Failures = {};
    // JSON, or nothing.
    std::string Body = {};
};

// Speaks with one of the services for private servers, on behalf of one user: one request for each operation,
// never a second try. Nothing that is sent or received reaches the log.
class APlatformAPI : public Engine::Counted {
protected:
    using Request = PrivateServerPlatformAPIRequest;

    // By the user's token.
    explicit APlatformAPI(std::string authHeader)
        : _authHeader(std::move(authHeader)) {}

    // The service's address, without a slash at its end.
    virtual const std::string& PlatformHost() const = 0;

    // A path of these parts, whatever is in them. No id can lead to another place: throws
    // PrivateServerPlatformAPIError for a part that would.
    static std::string PathOf(std::initializer_list<std::string_view> parts);

    template <class TError>
    static std::exception_ptr Failure() {
        return std::make_exception_ptr(TError());
    }

    // These two give the record in the reply. Fail with FormatError if there is none.
    template <class TResponse>
    Engine::Task<TResponse> DoGetRequest(Request requestConfig) const {
        co_return Read<TResponse>(co_await Exchange("GET", std::move(requestConfig)));
    }

    template <class TResponse>
    Engine::Task<TResponse> DoPostRequest(Request requestConfig) const {
        co_return Read<TResponse>(co_await Exchange("POST", std::move(requestConfig)));
    }

    Engine::Task<> DoPostRequest(Request requestConfig) const;
    Engine::Task<> DoDeleteRequest(Request requestConfig) const;
    Engine::Task<> DoPutRequest(Request requestConfig) const;

private:
    // For the whole exchange, in seconds.
    static constexpr double Timeout = 10;

    template <class TResponse>
    static TResponse Read(const std::string& body) {
        if (std::optional<TResponse> response = Engine::FromJson<TResponse>(body))
            return *std::move(response);
        throw Engine::FormatError("The reply of a service for private servers is empty.");
    }

    // Gives the reply's body.
    Engine::Task<std::string> Exchange(std::string method, Request requestConfig) const;

    const std::string _authHeader;
};

}
