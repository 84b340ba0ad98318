/*
 * Supplies the two things the thumbnail cache leaves open: the key, read from the security
 * settings at each call, and the creation of cache entries.
 */
#include "foundation/downloads/ThumbSafeCacheFetcher.h"

#include "engine/core/Runtime.h"
#include "foundation/security/SecuritySettings.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

std::string Cache::NewsThumbSafeCache::SafeCachingKey() const {
    return Engine::Part<SecuritySettings>().CacheIntegrityKey;
}

Engine::Ref<Cache::ASafeCache> DownloadAPI::ThumbSafeCacheFetcher::CreateASafeCache(
    const std::string& fileName) const {
    return Engine::Make<Cache::NewsThumbSafeCache>(fileName, StoragePathPrefix());
}

}
