#pragma once

#include "engine/graphics/Texture.h"
#include "engine/tasks/Task.h"
#include "foundation/downloads/ThumbSafeCacheFetcher.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

// The cache for one texture: it is read before a download and written after it.
class ITextureCacheHandler {
public:
    virtual ~ITextureCacheHandler() = default;
    virtual bool IsFileCached() = 0;
    // To be called only if the file is cached.
    virtual Engine::Ref<Engine::Texture> LoadFile() = 0;
    virtual Engine::Task<> SaveFile(Engine::Bytes encodedImage) = 0;
};

// Caches one thumbnail of the news cards, with the hash that the server announces for it.
class SafeTextureCacheHandler final : public Engine::Counted, public ITextureCacheHandler {
public:
    SafeTextureCacheHandler(std::string fileName, std::optional<std::string> remoteHash);

    bool IsFileCached() override;
    Engine::Ref<Engine::Texture> LoadFile() override;
    // Stores the file on another thread. It counts as cached in a later frame.
    Engine::Task<> SaveFile(Engine::Bytes encodedImage) override;

private:
    const std::string _fileName;
    const std::optional<std::string> _remoteHash;
    const Engine::Ref<ThumbSafeCacheFetcher> _thumbCacheFetcher = Engine::Make<ThumbSafeCacheFetcher>();
};

}
