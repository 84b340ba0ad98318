#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Bytes.h"
#include "session/accounts/HurlonRecords.h"

namespace Quenlow::HurlonAuthentication::Scripts::Networking {

// Sends requests to the accounts service: one signed request for each operation, without retries. Failures
// are HurlonClientExceptions. After a failure that shows that the service is down, all requests fail at once
// for 30 s. Nothing that is sent or received is logged.
class HurlonClient final : public Engine::Counted {
public:
    // The name of an enumerator is the HTTP method that is sent and signed.
    enum class RequestType { POST = 0, GET = 1 };

    // The base URL has a scheme and a host, without a slash at its end.
    HurlonClient(std::string baseUrl, std::string applicationKey, std::string applicationSecret)
        : baseUrl(std::move(baseUrl))
        , applicationKey(std::move(applicationKey))
        , applicationSecret(std::move(applicationSecret)) {}

    Engine::Task<HurlonAnonymousSignUpResponse> AnonymousSignUpAsync(HurlonAnonymousSignUpRequest request);
    Engine::Task<HurlonEmailSignUpResponse> EmailSignUpAsync(HurlonEmailSignUpRequest request);
    Engine::Task<HurlonResetEmailResponse> ResetEmailAsync(HurlonResetEmailRequest request);
    Engine::Task<HurlonAddNewEmailCredentialResponse> AddNewEmailCredentialAsync(
        HurlonAddNewEmailCredentialRequest request, std::string userToken);
    Engine::Task<HurlonCreateAuthSessionResponse> CreateAuthWithEmailSessionAsync(
        HurlonCreateAuthWithEmailSessionRequest request);
    Engine::Task<HurlonCreateAuthSessionResponse> CreateAuthSessionAsync(
        HurlonCreateAuthSessionRequest request);
    Engine::Task<HurlonCreateUserSessionResponse> CreateUserSessionAsync(
        HurlonCreateUserSessionRequest request);
    Engine::Task<HurlonGetIdentitiesResponse> GetUserIdentitiesAsync(std::string userToken);
    Engine::Task<HurlonReissueAuthSessionTokenResponse> ReissueAuthSessionTokenAsync(
        HurlonReissueAuthSessionTokenRequest request);

    // The signature that proves to the service that a request comes from this application. The query has no
    // question mark.
    std::string GenerateRequestSignature(std::string_view method, std::string_view path,
        std::string_view query, Engine::ByteView bodyBytes) const;

private:
    template <class TResponse>
    Engine::Task<TResponse> DoRequest(std::string path, std::string query, std::string json,
        RequestType requestType, std::string sessionToken);
    // Sends the request and gives the body of the reply.
    Engine::Task<std::string> Exchange(std::string path, std::string query, std::string json,
        RequestType requestType, std::string sessionToken);
    void BlockServerUnavailableRetryUntilTimeout(double timeout);
    [[noreturn]] void ThrowFailure(long code, const std::string& body);

    const std::string baseUrl;
    const std::string applicationKey;
    const std::string applicationSecret;
    // The real time of the latest failure that showed that the service is down.
    std::optional<double> _lastTimestampSinceServerUnavailableError;
};

}
