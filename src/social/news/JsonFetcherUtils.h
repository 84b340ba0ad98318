#pragma once

#include "engine/graphics/Texture.h"
#include "engine/tasks/Task.h"
#include "foundation/downloads/ASafeCacheFetcher.h"
#include "social/news/NewsData.h"

namespace Quenlow::Zimbary::Gameplay::News {

// Downloads that are kept on the device, and asked for again only when the server announces another hash.
class JsonFetcherUtils {
public:
    JsonFetcherUtils() = delete;

    enum class Validation { Required, Skipped };

    // The text at an address. It is empty if it can't be had; the log tells why.
    static Engine::Task<std::string> FetchJson(Engine::Ref<Utils::Cache::ASafeCacheFetcher> fetcher,
        std::string url, std::string filename, std::string publicKey, std::string headerHash,
        Validation validation);

    // The header under which the server announces the hash of what is at an address; none if it says nothing.
    static Engine::Task<std::optional<std::string>> GetRemoteHash(std::string url, std::string headerHash);

    // The card's picture; none if it can't be had.
    static Engine::Task<Engine::Ref<Engine::Texture>> GetCardThumbnail(
        CardData newsCard, std::string publicKey, std::string headerHash);
};

}
