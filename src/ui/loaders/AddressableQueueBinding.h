#pragma once

#include "assets/AddressableLoadQueue.h"
#include "engine/scene/Component.h"

namespace Quenlow::AddressableExtras::Loaders {

// Tells the loaders of its object through which queue they load.
class AddressableQueueBinding : public Engine::Component {
public:
    virtual Engine::Ref<AddressableLoadQueue> Queue() const = 0;
};

}
