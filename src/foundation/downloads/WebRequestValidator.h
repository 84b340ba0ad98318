#pragma once

#include "engine/device/Http.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

// Validates a reply by two headers that were set when the file was published: the checksum of the file, and
// the publisher's signature of that checksum. Check the signature only if the checksum is valid.
class WebRequestValidator {
public:
    WebRequestValidator() = delete;

    static constexpr std::string_view CHECKSUM_HEADER_NAME = "x-amz-meta-ql-checksum-sha256";
    static constexpr std::string_view SIGNATURE_HEADER_NAME = "x-amz-meta-ql-signature-rsa-sha256";

    // Returns false also if the body or the header is missing.
    static bool IsChecksumValid(const Engine::WebRequest& request);

    // Throws FormatError if a header is missing or malformed, or if the key is malformed.
    static bool IsSignatureValid(const Engine::WebRequest& request, const std::string& publicKey);
};

}
