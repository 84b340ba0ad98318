#pragma once

#include "engine/device/Http.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// The verdict on a reply that its publisher has signed.
class WebRequestExtensions {
public:
    WebRequestExtensions() = delete;

    enum class Security { Ok, ChecksumDoesNotMatch, InvalidSignature };

    static constexpr std::string_view CHECKSUM_ERROR_MESSAGE = "Security Error: Checksum failed";
    static constexpr std::string_view SIGNATURE_ERROR_MESSAGE =
        "Security Error: Signature verification failed";

    // An empty body is Ok: it answers a request for changes only, and the caller has a cached copy to serve.
    // Failures of the exchange itself are told by HttpUtils. Throws FormatError if there is no readable
    // signature.
    static Security ValidateResponse(const Engine::WebRequest& request, const std::string& publicKey);

    // None for Ok.
    static std::optional<std::string> ToErrorMessage(Security verdict);
};

}

namespace Vostra::VXCore::Utils::Extensions {

class WebRequestExtensions {
public:
    WebRequestExtensions() = delete;

    // Sets the time limit, in seconds, and gives the request back.
    static Engine::Ref<Engine::WebRequest> WithTimeout(
        Engine::Ref<Engine::WebRequest> request, double timeout);

    // Whether the reply has a status from 200 to 299.
    static bool WasSuccessful(const Engine::WebRequest& request);
};

}
