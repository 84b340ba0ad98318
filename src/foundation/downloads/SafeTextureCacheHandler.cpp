#include "foundation/downloads/SafeTextureCacheHandler.h"

#include "foundation/downloads/LoadedTexture.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

SafeTextureCacheHandler::SafeTextureCacheHandler(std::string fileName, std::optional<std::string> remoteHash)
    : _fileName(std::move(fileName))
    , _remoteHash(std::move(remoteHash)) {}

bool SafeTextureCacheHandler::IsFileCached() {
    return _thumbCacheFetcher->IsFileUpToDate(_fileName, _remoteHash);
}

Engine::Ref<Engine::Texture> SafeTextureCacheHandler::LoadFile() {
    return LoadedTexture(_thumbCacheFetcher->FetchCache(_fileName), _fileName).Texture;
}

Engine::Task<> SafeTextureCacheHandler::SaveFile(Engine::Bytes encodedImage) {
    return _thumbCacheFetcher->UpdateCacheInBackground(_fileName, std::move(encodedImage), _remoteHash);
}

}
