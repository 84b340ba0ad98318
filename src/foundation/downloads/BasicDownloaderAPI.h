#pragma once

#include "engine/device/Http.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

class BasicDownloaderAPI {
public:
    BasicDownloaderAPI() = delete;

    // Sends the request and waits for the reply. Fails if there is no reply, or if it has an error status or
    // no body. If validation is requested and a key is given, it also fails if the checksum or signature of
    // the body is invalid.
    static Engine::Task<> GetDataFromUrl(
        Engine::Ref<Engine::WebRequest> request, bool validatePublicKey, std::string publicKey);
};

}
