/*
 * Checks a reply in two links: the body against the checksum header, then that header against the
 * signature header. Neither method proves the body's origin alone, so callers need both, checksum
 * first.
 */
#include "foundation/downloads/WebRequestValidator.h"

#include "foundation/security/HashValidator.h"
#include "foundation/security/HexString.h"
#include "foundation/security/RsaSignature.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

using namespace Quenlow::Security::Scripts::CryptographicSignature;
using Quenlow::Security::Scripts::Hash::HashAlgorithm;
using Quenlow::Security::Scripts::Utils::Convert::HexString;

namespace {

// Turns a missing header into an exception, whereas IsChecksumValid passes the optional value on
// and reports false.
std::string RequiredHeader(const Engine::WebRequest& request, std::string_view name) {
    if (const std::optional<std::string> value = request.ResponseHeader(name))
        return *value;
    throw Engine::FormatError("The reply has no header " + std::string(name) + ".");
}

}

bool WebRequestValidator::IsChecksumValid(const Engine::WebRequest& request) {
    return !request.Data().empty() && HashValidator::Checksum(request.ResponseHeader(CHECKSUM_HEADER_NAME),
                                          request.Data(), HashAlgorithm::Sha256);
}

bool WebRequestValidator::IsSignatureValid(const Engine::WebRequest& request, const std::string& publicKey) {
    const std::string checksum = RequiredHeader(request, CHECKSUM_HEADER_NAME);
    const std::string signature = RequiredHeader(request, SIGNATURE_HEADER_NAME);
    const RsaSignature verifier(
        RSASignature::RsaParametersConverter::ToRsaParameters(publicKey), HashAlgorithm::Sha256);
    // The header holds the checksum as hex digits, but the verifier is given the hash in Base64,
    // so it is converted through raw bytes. The body is not read here.
    return verifier.VerifyHash(Engine::ToBase64(HexString::ToByteArray(checksum)), signature);
}

}
