/*
 * Delivers an image from the cache when the handler reports a cached file, and otherwise over the
 * network. A download is fetched, decoded, named and handed to the cache handler in that order, so
 * a request that throws leaves the cache untouched.
 */
#include "foundation/downloads/TextureDownloaderAPI.h"

#include "foundation/downloads/BasicDownloaderAPI.h"
#include "foundation/downloads/LoadedTexture.h"

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

Engine::Task<Engine::Ref<Engine::Texture>> TextureDownloaderAPI::GetTexture(std::string url,
    Engine::Ref<ITextureCacheHandler> cacheHandler, bool validatePublicKey, std::string publicKey) {
    if (cacheHandler->IsFileCached())
        co_return cacheHandler->LoadFile();
    co_return co_await GetTextureFromUrl(url, cacheHandler, validatePublicKey, publicKey);
}

Engine::Task<Engine::Ref<Engine::Texture>> TextureDownloaderAPI::GetTextureFromUrl(std::string url,
    Engine::Ref<ITextureCacheHandler> cacheHandler, bool validatePublicKey, std::string publicKey) {
    const auto request = Engine::Make<Engine::WebRequest>("GET", url);
    co_await BasicDownloaderAPI::GetDataFromUrl(request, validatePublicKey, publicKey);
    const LoadedTexture loaded(request->Data(), url);
    loaded.Texture->SetName("DownloadedTexture:" + url);
    // Stores the received bytes rather than the decoded texture. Forget lets the caller have the
    // texture without awaiting the save.
    if (!loaded.IsPlaceholder)
        cacheHandler->SaveFile(request->Data()).Forget();
    co_return loaded.Texture;
}

}
