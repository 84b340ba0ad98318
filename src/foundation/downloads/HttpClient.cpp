#include "foundation/downloads/HttpClient.h"

#include "engine/core/Log.h"
#include "engine/device/Http.h"
#include "engine/values/TypeName.h"

namespace Quenlow::QLCore::Utils::HttpUtils {

Engine::Task<SendResponse> HttpClient::Send(::HttpUtils::Request request) {
    constexpr int TimeoutInSeconds = 10;
    const auto webRequest =
        Engine::Make<Engine::WebRequest>(Engine::EnumeratorName(request.method), _baseURL + request.path);
    const std::string body = request.body ? request.body->dump() : "";
    Engine::Log::Info("Trying to send request with request body: " + body);
    webRequest->SetBody(body);
    webRequest->SetTimeout(TimeoutInSeconds);
    co_await webRequest->Send();
    co_return SendResponse{webRequest->ResponseCode(), webRequest->Text()};
}

Engine::Task<std::optional<SendResponse>> HttpClient::SendWithRetry(
    ::HttpUtils::Request request, int numberOfRetries) {
    std::optional<SendResponse> firstFailure;
    for (int attempt = 0; attempt < numberOfRetries; ++attempt) {
        const SendResponse response = co_await Send(request);
        if (response.code == 200)
            co_return response;
        if (!firstFailure)
            firstFailure = response;
    }
    co_return firstFailure;
}

}
