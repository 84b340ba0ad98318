/*
 * Defines the on-disk cache for news thumbnails by filling in the hooks of two base classes. The
 * fetcher creates one entry object per file name and passes its own storage folder to it.
 */
#pragma once

#include "foundation/downloads/ASafeCacheFetcher.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Cache {

// The cached thumbnail of a news card.
class NewsThumbSafeCache final : public ASafeCache {
public:
    NewsThumbSafeCache(const std::string& fileName, const std::string& storagePathPrefix)
        : ASafeCache(fileName, storagePathPrefix, "com.quenlow.cache.news.") {}

private:
    // Thumbnails are stored unencrypted; SafeCachingKey still has to supply a key.
    bool ShouldEncrypt() const override { return false; }

    std::string SafeCachingKey() const override;
};

}

namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI {

// The cache of all thumbnails of news cards.
class ThumbSafeCacheFetcher final : public Cache::ASafeCacheFetcher {
private:
    std::string StoragePathPrefix() const override { return "/Quenlow/Cache/Thumbs/"; }

    Engine::Ref<Cache::ASafeCache> CreateASafeCache(const std::string& fileName) const override;
};

}
