#include "player/players/RentedClothes.h"

#include "foundation/services/ServiceLocator.h"
#include "world/items/ItemService.h"
#include "world/profile/ItemsBeforeRentLocalStorage.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Player::RentedClothes {

using namespace Engine;
using ItemSystem::ItemService;
using ItemSystem::Avatar::AvatarItem;
using ProfileSystem::ItemsBeforeRentLocalStorage;
using ProfileSystem::PrivateProfileService;
using Utils::ServiceLocator;

void RememberOwn(const std::vector<int>& worn, const std::vector<int>& next) {
    const auto items = ServiceLocator::Get<ItemService>();
    const auto profile = ServiceLocator::Get<PrivateProfileService>();
    std::map<std::string, int> own;
    for (const int id : worn) {
        const auto garment = items->TryGetItem<AvatarItem>(id);
        if (garment && profile->UserHasAccessToItem(*garment))
            own[garment->WardrobeRecipeReference.SlotType] = id;
    }
    for (const int id : next) {
        const auto garment = items->TryGetItem<AvatarItem>(id);
        if (!garment)
            continue;
        const std::string& slot = garment->WardrobeRecipeReference.SlotType;
        if (profile->UserHasAccessToItem(*garment))
            ItemsBeforeRentLocalStorage::DeleteRentItemFallback(slot);
        else if (own.contains(slot))
            ItemsBeforeRentLocalStorage::SetRentItemFallback(slot, own[slot]);
    }
}

std::vector<int> Return(const std::vector<int>& worn) {
    const auto items = ServiceLocator::Get<ItemService>();
    const auto profile = ServiceLocator::Get<PrivateProfileService>();
    std::vector<int> own;
    for (const int id : worn) {
        const auto garment = items->TryGetItem<AvatarItem>(id);
        if (!garment || profile->UserHasAccessToItem(*garment)) {
            own.push_back(id);
            continue;
        }
        const std::string& slot = garment->WardrobeRecipeReference.SlotType;
        const int former = ItemsBeforeRentLocalStorage::GetRentItem(slot);
        if (profile->UserHasAccessToItem(former))
            own.push_back(former);
        else if (const auto usual = items->GetDefaultItemIdForSlotType(slot))
            own.push_back(usual->Id());
    }
    return own;
}

}
