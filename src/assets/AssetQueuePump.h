#pragma once

#include "assets/AddressableLoadQueue.h"

namespace Quenlow::AddressableExtras {

// Pumps a load queue early in each frame, before the game's own updates. A pump that fails is logged, and the
// next frame pumps again.
class AssetQueuePump final : public Engine::Counted {
public:
    explicit AssetQueuePump(Engine::Ref<AddressableLoadQueue> queue)
        : _queue(std::move(queue)) {}

    void Start();

    // What the queue still holds is neither ended nor withdrawn.
    void Stop();

private:
    void Pump() { _queue->Update(); }

    const Engine::Ref<AddressableLoadQueue> _queue;
};

}
