#pragma once

#include "foundation/downloads/SafeTextureCacheHandler.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

// Pictures from the net. They fail as BasicDownloaderAPI does.
class TextureDownloaderAPI {
public:
    TextureDownloaderAPI() = delete;

    // The cached texture if it is current, else a fresh one.
    static Engine::Task<Engine::Ref<Engine::Texture>> GetTexture(std::string url,
        Engine::Ref<ITextureCacheHandler> cacheHandler, bool validatePublicKey, std::string publicKey);

    // Downloads the texture and hands its file to the cache. What is no picture gives a placeholder, and is
    // not kept.
    static Engine::Task<Engine::Ref<Engine::Texture>> GetTextureFromUrl(std::string url,
        Engine::Ref<ITextureCacheHandler> cacheHandler, bool validatePublicKey, std::string publicKey);
};

}
