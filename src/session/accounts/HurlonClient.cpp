/*
 * Sends signed JSON requests to the accounts service and turns the replies into records. Each
 * public method picks a path and a record type, and DoRequest passes the rest to Exchange and
 * reads the text that comes back. Exchange first checks whether an outage was noticed recently,
 * then builds, signs and sends the request. Failures go to ThrowFailure, which chooses the
 * exception and records outages in the timestamp that the first check reads.
 */
#include "session/accounts/HurlonClient.h"

#include "engine/core/Clock.h"
#include "engine/device/Http.h"
#include "engine/values/Format.h"
#include "foundation/security/HmacSha256.h"
#include "session/accounts/HurlonClientException.h"

namespace Quenlow::HurlonAuthentication::Scripts::Networking {

using namespace Engine;

namespace {

// The name serves twice: as the header that carries the signature, and as the last text that is
// signed.
constexpr std::string_view SignatureHeader = "x-hrln-signature";
constexpr double SecondsToWaitForReply = 10;
// Counted from the last reply that looked like an outage, not from the last attempt.
constexpr double SecondsWithoutRetries = 30;
// In bytes. Replies are parsed on the main thread; the longest ones are short lists of identities.
constexpr std::size_t LargestReply = 1 << 20;

// FromJson can yield no value. A record type without fields has nothing to miss, so it is then
// returned in its default state; for other types this is an error. A list such as [1,2] is wrapped
// as {"response": [1,2]} before it is parsed.
template <class TResponse>
TResponse ReadReply(const std::string& body) {
    // A reply that is a list is read into the field "response" of the record.
    std::optional<TResponse> response =
        FromJson<TResponse>(body.starts_with('[') ? "{\"response\": " + body + "}" : body);
    if (response)
        return *std::move(response);
    if constexpr (std::is_same_v<typename TResponse::Fields, JsonFields<>>)
        return {};
    else
        throw FormatError("The reply of the accounts service is empty.");
}

}

Task<HurlonAnonymousSignUpResponse> HurlonClient::AnonymousSignUpAsync(HurlonAnonymousSignUpRequest request) {
    return DoRequest<HurlonAnonymousSignUpResponse>(
        "/v1/identity/anonymous/sign-up", "", ToJson(request), RequestType::POST, "");
}

Task<HurlonEmailSignUpResponse> HurlonClient::EmailSignUpAsync(HurlonEmailSignUpRequest request) {
    return DoRequest<HurlonEmailSignUpResponse>(
        "/v1/identity/email/sign-up", "", ToJson(request), RequestType::POST, "");
}

Task<HurlonResetEmailResponse> HurlonClient::ResetEmailAsync(HurlonResetEmailRequest request) {
    return DoRequest<HurlonResetEmailResponse>(
        "/v1/identity/email/reset-password", "", ToJson(request), RequestType::POST, "");
}

Task<HurlonAddNewEmailCredentialResponse> HurlonClient::AddNewEmailCredentialAsync(
    HurlonAddNewEmailCredentialRequest request, std::string userToken) {
    // The user token travels in the Authorization header here and in GetUserIdentitiesAsync. The
    // other requests pass an empty one, which leaves the header out; auth tokens go in the body
    // instead.
    return DoRequest<HurlonAddNewEmailCredentialResponse>(
        "/v1/users/credentials/link", "", ToJson(request), RequestType::POST, std::move(userToken));
}

Task<HurlonCreateAuthSessionResponse> HurlonClient::CreateAuthWithEmailSessionAsync(
    HurlonCreateAuthWithEmailSessionRequest request) {
    // Shares its path with CreateAuthSessionAsync. The two differ in the credentials of the
    // request: e-mail address and password here, a token there.
    return DoRequest<HurlonCreateAuthSessionResponse>(
        "/v1/auth/sessions", "", ToJson(request), RequestType::POST, "");
}

Task<HurlonCreateAuthSessionResponse> HurlonClient::CreateAuthSessionAsync(
    HurlonCreateAuthSessionRequest request) {
    return DoRequest<HurlonCreateAuthSessionResponse>(
        "/v1/auth/sessions", "", ToJson(request), RequestType::POST, "");
}

Task<HurlonCreateUserSessionResponse> HurlonClient::CreateUserSessionAsync(
    HurlonCreateUserSessionRequest request) {
    return DoRequest<HurlonCreateUserSessionResponse>(
        "/v1/users/sessions", "", ToJson(request), RequestType::POST, "");
}

Task<HurlonGetIdentitiesResponse> HurlonClient::GetUserIdentitiesAsync(std::string userToken) {
    // A GET request sends no body. The "{}" makes Exchange sign an empty one, so that the
    // signature matches what is sent.
    return DoRequest<HurlonGetIdentitiesResponse>(
        "/v1/users/identities", "", "{}", RequestType::GET, std::move(userToken));
}

Task<HurlonReissueAuthSessionTokenResponse> HurlonClient::ReissueAuthSessionTokenAsync(
    HurlonReissueAuthSessionTokenRequest request) {
    return DoRequest<HurlonReissueAuthSessionTokenResponse>(
        "/v1/auth/sessions/mavrix/token", "", ToJson(request), RequestType::POST, "");
}

template <class TResponse>
Task<TResponse> HurlonClient::DoRequest(std::string path, std::string query, std::string json,
    RequestType requestType, std::string sessionToken) {
    co_return ReadReply<TResponse>(co_await Exchange(
        std::move(path), std::move(query), std::move(json), requestType, std::move(sessionToken)));
}

Task<std::string> HurlonClient::Exchange(std::string path, std::string query, std::string json,
    RequestType requestType, std::string sessionToken) {
    // Throws before a request is built, so callers fail at once during an outage instead of
    // waiting for another timeout.
    BlockServerUnavailableRetryUntilTimeout(SecondsWithoutRetries);
    const std::string method = ToText(requestType);
    // Path and query are joined only for the address. They stay separate otherwise because each is
    // signed on its own, and without the "?".
    const auto request = Make<WebRequest>(method, baseUrl + path + (query.empty() ? "" : "?" + query));
    if (requestType != RequestType::GET)
        request->SetBody(json);
    request->SetTimeout(SecondsToWaitForReply);
    request->SetLargestBody(LargestReply);
    // A redirect thus arrives as its own status, such as 302, and is handled as a failure below.
    // The token and the signature are not sent on to another address.
    request->SetFollowsRedirects(false);
    request->SetHeader("Content-Type", "application/json");
    if (!sessionToken.empty())
        request->SetHeader("Authorization", "Bearer " + sessionToken);
    request->SetHeader("x-hrln-application-key", applicationKey);
    // An object without fields is sent, but signed as an empty body.
    const std::string_view signedBody = json == "{}" ? std::string_view() : json;
    // Method, path, query and body must be the same values that the request was built from, or the
    // signature would describe another request.
    request->SetHeader(SignatureHeader, GenerateRequestSignature(method, path, query, BytesOf(signedBody)));
    co_await request->Send();

    // The status of an incomplete reply does not count.
    const bool isWhole =
        request->Result() == WebResult::Success || request->Result() == WebResult::ProtocolError;
    const long code = isWhole ? request->ResponseCode() : 0;
    // Code 0 stands for a missing or incomplete reply, whose text is withheld so that a fragment
    // is not parsed. ThrowFailure does not return, so the text below belongs to a status from 200
    // to 299.
    if (code < 200 || code > 299)
        ThrowFailure(code, code == 0 ? "" : request->Text());
    co_return request->Text();
}

std::string HurlonClient::GenerateRequestSignature(
    std::string_view method, std::string_view path, std::string_view query, ByteView bodyBytes) const {
    using Security::Scripts::CryptographicSignature::HmacSha256Signature::HmacSha256;
    // Each signature is the key for signing the next part.
    std::string key = ToBase64(BytesOf(applicationSecret));
    // Five rounds run for each request. For the identities query these sign "GET", the path, two
    // empty texts for query and body, and the header name. Empty parts are signed too, and the
    // order matters, since each result is the key of the next round.
    for (const ByteView part :
        {BytesOf(method), BytesOf(path), BytesOf(query), bodyBytes, BytesOf(SignatureHeader)})
        key = HmacSha256(key).Sign(part);
    return key;
}

void HurlonClient::ThrowFailure(long code, const std::string& body) {
    HurlonErrorResponse error;
    // The body is judged before the status. Text that is not valid JSON, such as a proxy's HTML
    // page with status 502, counts as an outage and starts the waiting period, whatever the code.
    // An empty body gives a default record instead, which lets code 0 reach the timeout case.
    try {
        error = FromJson<HurlonErrorResponse>(body).value_or(HurlonErrorResponse());
    } catch (const FormatError&) {
        _lastTimestampSinceServerUnavailableError = Clock::RealTime();
        throw HurlonClientServerDownException("Server temporarily unavailable", "Connection Problem");
    }
    if (code == 0)
        throw HurlonClientException("Could not authenticate, timeout", "Connection Problem");
    // Has its own type because callers react to a refused token by deleting or replacing it, but
    // keep it after other failures.
    if (code == 401)
        throw HurlonClientUnauthorizedException(error.description, error.status);
    throw HurlonClientException(error.description, error.status);
}

void HurlonClient::BlockServerUnavailableRetryUntilTimeout(double timeout) {
    if (!_lastTimestampSinceServerUnavailableError)
        return;
    // If an outage was recorded at 100 seconds and the timeout is 30, a call at 120 throws and a
    // call at 130 passes. A blocked call does not extend the period.
    if (Clock::RealTime() - *_lastTimestampSinceServerUnavailableError < timeout)
        throw HurlonClientServerDownRetryException("Server temporarily unavailable", "Avoid Retries");
    // Cleared before the next attempt, so a new period starts only if that attempt meets an outage
    // again.
    _lastTimestampSinceServerUnavailableError.reset();
}

}
