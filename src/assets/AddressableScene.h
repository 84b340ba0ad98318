#pragma once

#include "engine/content/ContentKey.h"

namespace Quenlow::AddressableExtras {

// Names a scene to load by the name under which it is registered: an authored reference, or a key that is
// known only at run time. The reference wins.
class AddressableScene {
public:
    Engine::ContentKey _reference;
    Engine::ContentKey _runtimeOverrideKey;

    const Engine::ContentKey& RuntimeKey() const {
        return IsRuntimeKeyValid() ? _reference : _runtimeOverrideKey;
    }

    // Whether there is an authored reference. An override key does not count.
    bool IsRuntimeKeyValid() const { return _reference.IsValid(); }
};

}
