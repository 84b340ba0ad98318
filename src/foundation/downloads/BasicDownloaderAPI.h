#pragma once

#include "engine/device/Http.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

class BasicDownloaderAPI {
public:
    BasicDownloaderAPI() = delete;

    // Sends the request and ends once its body has arrived; fails if it does not, or if there is none. If it
    // is to be validated and a key is given, it also fails unless the body is what the key's owner has
    // published.
    static Engine::Task<> GetDataFromUrl(
        Engine::Ref<Engine::WebRequest> request, bool validatePublicKey, std::string publicKey);
};

}
