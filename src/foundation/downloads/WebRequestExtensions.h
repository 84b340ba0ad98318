#pragma once

#include "engine/device/Http.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// Validates the signature of a reply.
class WebRequestExtensions {
public:
    WebRequestExtensions() = delete;

    enum class Security { Ok, ChecksumDoesNotMatch, InvalidSignature };

    static constexpr std::string_view CHECKSUM_ERROR_MESSAGE = "Security Error: Checksum failed";
    static constexpr std::string_view SIGNATURE_ERROR_MESSAGE =
        "Security Error: Signature verification failed";

    // An empty body is Ok, because it means that the caller's cached copy is still current. Connection errors
    // are not detected here, see HttpUtils. Throws FormatError if the signature is missing or malformed.
    static Security ValidateResponse(const Engine::WebRequest& request, const std::string& publicKey);

    // Returns none for Ok.
    static std::optional<std::string> ToErrorMessage(Security verdict);
};

}

namespace Vostra::VXCore::Utils::Extensions {

class WebRequestExtensions {
public:
    WebRequestExtensions() = delete;

    // Sets the timeout in seconds and returns the request.
    static Engine::Ref<Engine::WebRequest> WithTimeout(
        Engine::Ref<Engine::WebRequest> request, double timeout);

    // Whether the status of the reply is from 200 to 299.
    static bool WasSuccessful(const Engine::WebRequest& request);
};

}
