/*
 * Supplies the integrity key of the news cache, read from the security settings on each call.
 */
#include "social/news/NewsCache.h"

#include "engine/core/Runtime.h"
#include "foundation/security/SecuritySettings.h"

namespace Quenlow::Zimbary::Gameplay::News {

std::string InfluencerNewsSafeCache::SafeCachingKey() const {
    return Engine::Part<Utils::SecuritySettings>().CacheIntegrityKey;
}

}
