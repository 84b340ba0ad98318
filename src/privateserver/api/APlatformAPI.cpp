/*
 * Builds escaped paths and sends the requests of the derived clients. Each verb ends in Exchange,
 * which adds the token and an optional JSON body, waits for the reply and either returns its text
 * or throws the error that the request maps to the status.
 */
#include "privateserver/api/APlatformAPI.h"

#include "engine/device/Http.h"

#include <fmt/format.h>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

using namespace Engine;

namespace {

bool CanStandInPath(char unit) {
    // Characters left as they are within one part. '/', '?', '#' and '%' are missing, so a part
    // can't start a new segment or a query.
    constexpr std::string_view Others = "-._~!$&'()*+,;=:@";
    return (unit >= 'a' && unit <= 'z') || (unit >= 'A' && unit <= 'Z') || (unit >= '0' && unit <= '9') ||
           Others.find(unit) != Others.npos;
}

}

std::string APlatformAPI::PathOf(std::initializer_list<std::string_view> parts) {
    std::string path;
    for (const std::string_view part : parts) {
        // Dots are not escaped below, so these parts have to be refused here.
        if (part.empty() || part == "." || part == "..")
            throw PrivateServerPlatformAPIError();
        if (!path.empty())
            path += '/';
        // Works byte by byte: "a/b" becomes "a%2Fb". Without the cast, a byte above 7F could be
        // formatted as a negative number.
        for (const char unit : part)
            path += CanStandInPath(unit) ? std::string(1, unit)
                                         : fmt::format("%{:02X}", static_cast<unsigned char>(unit));
    }
    return path;
}

Task<> APlatformAPI::DoPostRequest(Request requestConfig) const {
    co_await Exchange("POST", std::move(requestConfig));
}

Task<> APlatformAPI::DoDeleteRequest(Request requestConfig) const {
    co_await Exchange("DELETE", std::move(requestConfig));
}

Task<> APlatformAPI::DoPutRequest(Request requestConfig) const {
    co_await Exchange("PUT", std::move(requestConfig));
}

Task<std::string> APlatformAPI::Exchange(std::string method, Request requestConfig) const {
    const auto request = Make<WebRequest>(method, PlatformHost() + "/" + requestConfig.Endpoint);
    request->SetTimeout(Timeout);
    request->SetFollowsRedirects(false);
    request->SetHeader("Authorization", "Bearer " + _authHeader);
    if (!requestConfig.Body.empty()) {
        request->SetHeader("Content-Type", "application/json");
        request->SetBody(requestConfig.Body);
    }
    co_await request->Send();

    const long status = request->ResponseCode();
    const bool isPut = method == "PUT";
    // A PUT needs only a successful result, whatever its status; other methods also need 200 to
    // 299.
    if (request->Result() == WebResult::Success && (isPut || (status >= 200 && status <= 299)))
        co_return request->Text();
    // The status of an incomplete reply means nothing.
    const auto failure = requestConfig.Failures.find(status);
    if (request->Result() == WebResult::ProtocolError && failure != requestConfig.Failures.end())
        std::rethrow_exception(failure->second);
    throw PrivateServerPlatformAPIError();
}

}
