#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Bytes.h"
#include "session/accounts/HurlonRecords.h"

namespace Quenlow::HurlonAuthentication::Scripts::Networking {

// Speaks with the accounts service: one signed request for each operation, never a second try. Failures are
// HurlonClientExceptions; after one that shows that the service is down, requests of the next 30 s fail at
// once. Nothing that is sent or received reaches the log.
class HurlonClient final : public Engine::Counted {
public:
    // The name is the method that is sent, and signed.
    enum class RequestType { POST = 0, GET = 1 };

    // The address names scheme and host, without a slash at its end.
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

    // Proves to the service that the request comes from this application. The query has no question mark.
    std::string GenerateRequestSignature(std::string_view method, std::string_view path,
        std::string_view query, Engine::ByteView bodyBytes) const;

private:
    template <class TResponse>
    Engine::Task<TResponse> DoRequest(std::string path, std::string query, std::string json,
        RequestType requestType, std::string sessionToken);
    // Gives the reply's body.
    Engine::Task<std::string> Exchange(std::string path, std::string query, std::string json,
        RequestType requestType, std::string sessionToken);
    void BlockServerUnavailableRetryUntilTimeout(double timeout);
    [[noreturn]] void ThrowFailure(long code, const std::string& body);

    const std::string baseUrl;
    const std::string applicationKey;
    const std::string applicationSecret;
    // In real time.
    std::optional<double> _lastTimestampSinceServerUnavailableError;
};

}
