/*
 * Turns an item id into a visible wish. An id that the ItemService finds activates the balloon and
 * loads the item's icon; another id hides it.
 */
#include "activities/customers/WishBalloon.h"

#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

using namespace Engine;

void WishBalloon::UpdateWish(int itemId) {
    const Ref<ItemSystem::AItem> item =
        Utils::ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem(itemId);
    if (!item) {
        DismissWish();
        return;
    }
    Node().SetActive(true);
    _showAnimation->SetActive(true);
    _thumbnail->LoadThumbnail(item->Icon()).Forget();
}

}
