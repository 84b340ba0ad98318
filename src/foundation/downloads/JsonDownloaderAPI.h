#pragma once

#include "engine/tasks/Task.h"

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

class JsonDownloaderAPI {
public:
    JsonDownloaderAPI() = delete;

    // The text at an address. Fails as BasicDownloaderAPI does.
    static Engine::Task<std::string> GetJsonFromUrl(
        std::string url, bool validatePublicKey, std::string publicKey);
};

}
