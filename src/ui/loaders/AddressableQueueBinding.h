#pragma once

#include "assets/AddressableLoadQueue.h"
#include "engine/scene/Component.h"

namespace Quenlow::AddressableExtras::Loaders {

// Provides the load queue for the loaders on the same object.
class AddressableQueueBinding : public Engine::Component {
public:
    virtual Engine::Ref<AddressableLoadQueue> Queue() const = 0;
};

}
