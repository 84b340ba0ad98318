#pragma once

#include "foundation/downloads/SafeTextureCacheHandler.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

// Downloads images as textures. Fails like BasicDownloaderAPI.
class TextureDownloaderAPI {
public:
    TextureDownloaderAPI() = delete;

    // Returns the cached texture if it is up to date; otherwise downloads it.
    static Engine::Task<Engine::Ref<Engine::Texture>> GetTexture(std::string url,
        Engine::Ref<ITextureCacheHandler> cacheHandler, bool validatePublicKey, std::string publicKey);

    // Downloads the texture and stores its file in the cache. If the file is not a valid image, returns a
    // placeholder and stores nothing.
    static Engine::Task<Engine::Ref<Engine::Texture>> GetTextureFromUrl(std::string url,
        Engine::Ref<ITextureCacheHandler> cacheHandler, bool validatePublicKey, std::string publicKey);
};

}
