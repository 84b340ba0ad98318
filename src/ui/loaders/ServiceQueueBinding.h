#pragma once

#include "foundation/services/ServiceLocator.h"
#include "ui/loaders/AddressableQueueBinding.h"

namespace Quenlow::AddressableExtras::Loaders {

// Gives the game's own load queue.
class ServiceQueueBinding final : public AddressableQueueBinding {
public:
    Engine::Ref<AddressableLoadQueue> Queue() const override {
        return Zimbary::Gameplay::Utils::ServiceLocator::TryGet<AddressableLoadQueue>();
    }
};

}
