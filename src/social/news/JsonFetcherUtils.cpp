/*
 * Fetches news files and card pictures, using a hash from the server to decide whether a stored
 * copy still serves. The hash comes from a HEAD request, which transfers no content, and goes to
 * the cache together with the file name. Failed downloads are logged and turned into an empty
 * result, so callers check for that instead of catching exceptions.
 */
#include "social/news/JsonFetcherUtils.h"

#include "engine/core/Log.h"
#include "engine/device/Http.h"
#include "foundation/downloads/JsonDownloaderAPI.h"
#include "foundation/downloads/TextureDownloaderAPI.h"

namespace Quenlow::Zimbary::Gameplay::News {

using namespace Engine;
using Utils::DownloadAPI::JsonDownloaderAPI;
using Utils::DownloadAPI::SafeTextureCacheHandler;
using Utils::DownloadAPI::TextureDownloaderAPI;

Task<std::string> JsonFetcherUtils::FetchJson(Ref<Utils::Cache::ASafeCacheFetcher> fetcher, std::string url,
    std::string filename, std::string publicKey, std::string headerHash, Validation validation) {
    const std::optional<std::string> remoteHash = co_await GetRemoteHash(url, headerHash);
    if (fetcher->IsFileUpToDate(filename, remoteHash)) {
        // An empty stored file counts as unreadable and falls through to a new download.
        if (const Bytes stored = fetcher->FetchCache(filename); !stored.empty())
            co_return std::string(TextOf(stored));
        Log::Error("Failed to read cache for " + filename);
    }
    try {
        fetcher->CleanCache();
        const std::string text =
            co_await JsonDownloaderAPI::GetJsonFromUrl(url, validation == Validation::Required, publicKey);
        // Stores the hash that was read before the download. If the file changed in between, the
        // next comparison finds a different hash and loads it again.
        fetcher->UpdateCache(filename, BytesOf(text), remoteHash);
        co_return text;
    } catch (const std::exception&) {
        Log::Exception(std::current_exception());
    }
    co_return std::string();
}

Task<std::optional<std::string>> JsonFetcherUtils::GetRemoteHash(std::string url, std::string headerHash) {
    const auto request = Make<WebRequest>("HEAD", url);
    co_await request->Send();
    const bool hasSucceeded = request->ResponseCode() >= 200 && request->ResponseCode() < 300 &&
                              request->Result() == WebResult::Success;
    // A successful answer without the header also gives none and is logged as a failure.
    const std::optional<std::string> hash = hasSucceeded ? request->ResponseHeader(headerHash) : std::nullopt;
    if (!hash)
        Log::Error("Request failed");
    co_return hash;
}

Task<Ref<Texture>> JsonFetcherUtils::GetCardThumbnail(
    CardData newsCard, std::string publicKey, std::string headerHash) {
    // Takes what follows the last slash: "img/pic.png" gives "pic.png". Without a slash, rfind
    // returns npos, and adding 1 wraps to 0, so the whole text is used.
    const std::string fileName = newsCard.thumbUrl.substr(newsCard.thumbUrl.rfind('/') + 1);
    // A cache file can't have such a name.
    if (fileName.empty() || fileName == "." || fileName == "..")
        co_return nullptr;
    try {
        const std::optional<std::string> remoteHash = co_await GetRemoteHash(newsCard.thumbUrl, headerHash);
        co_return co_await TextureDownloaderAPI::GetTexture(
            newsCard.thumbUrl, Make<SafeTextureCacheHandler>(fileName, remoteHash), false, publicKey);
    } catch (const std::exception&) {
        Log::Exception(std::current_exception());
    }
    co_return nullptr;
}

}
