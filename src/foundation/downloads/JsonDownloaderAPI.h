#pragma once

#include "engine/tasks/Task.h"

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

class JsonDownloaderAPI {
public:
    JsonDownloaderAPI() = delete;

    // Downloads the text at a URL. Fails like BasicDownloaderAPI.
    static Engine::Task<std::string> GetJsonFromUrl(
        std::string url, bool validatePublicKey, std::string publicKey);
};

}
