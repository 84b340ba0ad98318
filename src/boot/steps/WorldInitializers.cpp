#include "boot/steps/WorldInitializers.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

Engine::Ref<ItemSystem::ItemService> ItemServiceInitializer::MakeService() {
    std::vector<ItemSystem::ItemList> lists;
    for (const Items& list : {_avatarItems, _holdableItems, _gestureItems, _houseItems, _vehicleItems,
             _audioItems, _contentPassItems, _privateServerThemesItems, _customWalkItems, _outfitItems}) {
        if (list)
            lists.push_back(list->Items);
    }
    return Engine::Make<ItemSystem::ItemService>(lists);
}

}
