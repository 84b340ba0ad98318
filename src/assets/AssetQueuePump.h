#pragma once

#include "assets/AddressableLoadQueue.h"

namespace Quenlow::AddressableExtras {

// Updates a load queue early in each frame, before the game's own updates. If an update fails, the failure is
// logged, and the next frame updates the queue again.
class AssetQueuePump final : public Engine::Counted {
public:
    explicit AssetQueuePump(Engine::Ref<AddressableLoadQueue> queue)
        : _queue(std::move(queue)) {}

    void Start();

    // Requests that are still in the queue are neither completed nor aborted.
    void Stop();

private:
    void Pump() { _queue->Update(); }

    const Engine::Ref<AddressableLoadQueue> _queue;
};

}
