#pragma once

#include "engine/core/Counted.h"
#include "engine/tasks/Task.h"

#include <nlohmann/json.hpp>
#include <optional>

namespace HttpUtils {

// The name is the verb that is sent.
enum class RequestMethod { POST, PUT, GET };

// A request of the small JSON client.
struct Request {
    RequestMethod method;
    // What follows the client's base address.
    std::string path;
    // An object, or none.
    std::optional<nlohmann::ordered_json> body;
};

}

namespace Quenlow::QLCore::Utils::HttpUtils {

struct SendResponse {
    // The HTTP status, or 0 if there was no reply.
    std::int64_t code = 0;
    std::string body;
};

// JSON over HTTP with one server. A reply is never a failure, whatever its status, nor is its absence.
class HttpClient final : public Engine::Counted {
public:
    // The address ends with a slash.
    explicit HttpClient(std::string baseURL)
        : _baseURL(std::move(baseURL)) {}

    Engine::Task<SendResponse> Send(::HttpUtils::Request request);

    // Sends the request again, at once, until the status is 200 or that many attempts are made. Gives that
    // reply, or else the first one; none if there was no attempt.
    Engine::Task<std::optional<SendResponse>> SendWithRetry(
        ::HttpUtils::Request request, int numberOfRetries);

private:
    const std::string _baseURL;
};

}
