#include "store/catalogue/StoreCacheFetcher.h"

#include "engine/core/Runtime.h"
#include "foundation/security/SecuritySettings.h"

namespace Quenlow::Zimbary::Gameplay::Store {

std::string StoreSafeCache::SafeCachingKey() const {
    return Engine::Part<Utils::SecuritySettings>().CacheIntegrityKey;
}

}
