/*
 * Turns the validator's yes-or-no checks into one verdict and the verdict into an error text, and
 * adds small helpers for timeouts and status codes.
 */
#include "foundation/downloads/WebRequestExtensions.h"

#include "foundation/downloads/WebRequestValidator.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

WebRequestExtensions::Security WebRequestExtensions::ValidateResponse(
    const Engine::WebRequest& request, const std::string& publicKey) {
    if (request.Data().empty())
        return Security::Ok;
    // The checksum goes first because the signature covers only the checksum header, not the body.
    // Without this step, a changed body with its old headers would still pass the signature check.
    if (!DownloadAPI::WebRequestValidator::IsChecksumValid(request))
        return Security::ChecksumDoesNotMatch;
    return DownloadAPI::WebRequestValidator::IsSignatureValid(request, publicKey)
               ? Security::Ok
               : Security::InvalidSignature;
}

std::optional<std::string> WebRequestExtensions::ToErrorMessage(Security verdict) {
    switch (verdict) {
    case Security::Ok:
        return {};
    case Security::ChecksumDoesNotMatch:
        return std::string(CHECKSUM_ERROR_MESSAGE);
    case Security::InvalidSignature:
        return std::string(SIGNATURE_ERROR_MESSAGE);
    }
    // Reached only by a value that is none of the enumerators, such as one cast from a number.
    throw Engine::ArgumentOutOfRangeError("verdict");
}

}

namespace Vostra::VXCore::Utils::Extensions {

Engine::Ref<Engine::WebRequest> WebRequestExtensions::WithTimeout(
    Engine::Ref<Engine::WebRequest> request, double timeout) {
    request->SetTimeout(timeout);
    return request;
}

bool WebRequestExtensions::WasSuccessful(const Engine::WebRequest& request) {
    // Redirects and 304 count as unsuccessful; 204 counts as successful even though it has no
    // body.
    return request.ResponseCode() >= 200 && request.ResponseCode() <= 299;
}

}
