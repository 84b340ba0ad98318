#pragma once

#include "foundation/services/ServiceLocator.h"
#include "ui/loaders/AddressableQueueBinding.h"

namespace Quenlow::AddressableExtras::Loaders {

// Provides the game's own load queue, which is a service.
class ServiceQueueBinding final : public AddressableQueueBinding {
public:
    Engine::Ref<AddressableLoadQueue> Queue() const override {
        return Zimbary::Gameplay::Utils::ServiceLocator::TryGet<AddressableLoadQueue>();
    }
};

}
