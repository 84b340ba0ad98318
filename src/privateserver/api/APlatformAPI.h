#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Json.h"
#include "privateserver/api/PrivateServerPlatformAPIError.h"

#include <initializer_list>
#include <map>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// A request to one of the services for private servers.
struct PrivateServerPlatformAPIRequest {
    // The path below PlatformHost(), without a slash in front. See PathOf.
    std::string Endpoint;
    // Errors for certain HTTP statuses. Any other failure throws PrivateServerPlatformAPIError.
    std::map<long, std::exception_ptr> Failures = {};
    // JSON, or empty.
    std::string Body = {};
};

// Base of the clients for the private servers' services, on behalf of one user. Each operation is a single
// request without retries. Requests and replies are never logged.
class APlatformAPI : public Engine::Counted {
protected:
    using Request = PrivateServerPlatformAPIRequest;

    // Takes the user's token.
    explicit APlatformAPI(std::string authHeader)
        : _authHeader(std::move(authHeader)) {}

    // The service's address, without a slash at its end.
    virtual const std::string& PlatformHost() const = 0;

    // Joins the parts to a path and escapes them. Throws PrivateServerPlatformAPIError for a part that is
    // empty or would lead to another path, such as "..".
    static std::string PathOf(std::initializer_list<std::string_view> parts);

    template <class TError>
    static std::exception_ptr Failure() {
        return std::make_exception_ptr(TError());
    }

    // Returns the record in the reply. Fails with FormatError if there is none.
    template <class TResponse>
    Engine::Task<TResponse> DoGetRequest(Request requestConfig) const {
        co_return Read<TResponse>(co_await Exchange("GET", std::move(requestConfig)));
    }

    // Returns the record in the reply. Fails with FormatError if there is none.
    template <class TResponse>
    Engine::Task<TResponse> DoPostRequest(Request requestConfig) const {
        co_return Read<TResponse>(co_await Exchange("POST", std::move(requestConfig)));
    }

    Engine::Task<> DoPostRequest(Request requestConfig) const;
    Engine::Task<> DoDeleteRequest(Request requestConfig) const;
    Engine::Task<> DoPutRequest(Request requestConfig) const;

private:
    // Timeout of the whole request, in seconds.
    static constexpr double Timeout = 10;

    template <class TResponse>
    static TResponse Read(const std::string& body) {
        if (std::optional<TResponse> response = Engine::FromJson<TResponse>(body))
            return *std::move(response);
        throw Engine::FormatError("The reply of a service for private servers is empty.");
    }

    // Sends the request and returns the reply's body.
    Engine::Task<std::string> Exchange(std::string method, Request requestConfig) const;

    const std::string _authHeader;
};

}
