/*
 * Builds the item service from the lists that are set, and delays the news by one update.
 */
#include "boot/steps/WorldInitializers.h"

#include "engine/tasks/Waits.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

Engine::Ref<ItemSystem::ItemService> ItemServiceInitializer::MakeService() {
    std::vector<ItemSystem::ItemList> lists;
    for (const Items& list : {_avatarItems, _holdableItems, _gestureItems, _houseItems, _vehicleItems,
             _audioItems, _contentPassItems, _privateServerThemesItems, _customWalkItems, _outfitItems}) {
        // Lists that aren't set are skipped. If only _avatarItems and _audioItems are set, the
        // service gets two lists, in that order.
        if (list)
            lists.push_back(list->Items);
    }
    return Engine::Make<ItemSystem::ItemService>(lists);
}

Engine::Task<AStep::RunResult> InfluencerNewsInitializer::Run(Engine::CancellationToken cancellation) {
    co_await Engine::NextUpdate();
    // The service is created only in this call, after the wait.
    co_return co_await ServiceInitializer::Run(std::move(cancellation));
}

}
