#pragma once

#include "engine/device/Http.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

// Checks a reply against the two headers that were written when its file was published: the file's checksum,
// and the publisher's signature of that checksum. Look at the signature only once the checksum has matched.
class WebRequestValidator {
public:
    WebRequestValidator() = delete;

    static constexpr std::string_view CHECKSUM_HEADER_NAME = "x-amz-meta-ql-checksum-sha256";
    static constexpr std::string_view SIGNATURE_HEADER_NAME = "x-amz-meta-ql-signature-rsa-sha256";

    // False also without a body or the header.
    static bool IsChecksumValid(const Engine::WebRequest& request);

    // Throws FormatError if a header is missing or malformed, or if the key is.
    static bool IsSignatureValid(const Engine::WebRequest& request, const std::string& publicKey);
};

}
