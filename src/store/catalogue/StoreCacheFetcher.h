#pragma once

#include "foundation/downloads/ASafeCacheFetcher.h"

namespace Quenlow::Zimbary::Gameplay::Store {

// The cache file for a downloaded catalogue.
class StoreSafeCache final : public Utils::Cache::ASafeCache {
public:
    StoreSafeCache(const std::string& fileName, const std::string& storagePathPrefix)
        : ASafeCache(fileName, storagePathPrefix, "com.quenlow.cache.store2") {}

private:
    bool ShouldEncrypt() const override { return false; }

    std::string SafeCachingKey() const override;
};

class StoreCacheFetcher final : public Utils::Cache::ASafeCacheFetcher {
private:
    std::string StoragePathPrefix() const override { return "/Quenlow/Cache/Store/"; }

    Engine::Ref<Utils::Cache::ASafeCache> CreateASafeCache(const std::string& fileName) const override {
        return Engine::Make<StoreSafeCache>(fileName, StoragePathPrefix());
    }
};

}
