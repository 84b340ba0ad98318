#pragma once

#include "engine/graphics/Texture.h"
#include "engine/tasks/Task.h"
#include "foundation/downloads/ASafeCacheFetcher.h"
#include "social/news/NewsData.h"

namespace Quenlow::Zimbary::Gameplay::News {

// Downloads with a cache on the device: a file is only loaded again when the server reports another hash for
// it.
class JsonFetcherUtils {
public:
    JsonFetcherUtils() = delete;

    enum class Validation { Required, Skipped };

    // Returns the text at the address. If it can't be loaded, the result is empty and the error is logged.
    static Engine::Task<std::string> FetchJson(Engine::Ref<Utils::Cache::ASafeCacheFetcher> fetcher,
        std::string url, std::string filename, std::string publicKey, std::string headerHash,
        Validation validation);

    // Returns the hash of the file at the address, from the given response header; none if the server sends
    // none.
    static Engine::Task<std::optional<std::string>> GetRemoteHash(std::string url, std::string headerHash);

    // Returns the card's picture; none if it can't be loaded.
    static Engine::Task<Engine::Ref<Engine::Texture>> GetCardThumbnail(
        CardData newsCard, std::string publicKey, std::string headerHash);
};

}
