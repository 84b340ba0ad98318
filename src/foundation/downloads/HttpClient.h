#pragma once

#include "engine/core/Counted.h"
#include "engine/tasks/Task.h"

#include <nlohmann/json.hpp>
#include <optional>

namespace HttpUtils {

// The names are those of the HTTP methods.
enum class RequestMethod { POST, PUT, GET };

// A request for HttpClient.
struct Request {
    RequestMethod method;
    // The path, relative to the client's base URL.
    std::string path;
    // A JSON object, or none.
    std::optional<nlohmann::ordered_json> body;
};

}

namespace Quenlow::QLCore::Utils::HttpUtils {

struct SendResponse {
    // The HTTP status, or 0 if there was no reply.
    std::int64_t code = 0;
    std::string body;
};

// Exchanges JSON with one server over HTTP. Neither an error status nor a missing reply makes a task fail.
class HttpClient final : public Engine::Counted {
public:
    // The URL ends with a slash.
    explicit HttpClient(std::string baseURL)
        : _baseURL(std::move(baseURL)) {}

    Engine::Task<SendResponse> Send(::HttpUtils::Request request);

    // Sends the request until the status is 200, at most this many times and without pauses. Returns the
    // reply with status 200 or else the first one; none if the number is 0.
    Engine::Task<std::optional<SendResponse>> SendWithRetry(
        ::HttpUtils::Request request, int numberOfRetries);

private:
    const std::string _baseURL;
};

}
