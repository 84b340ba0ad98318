#include "player/hand/screens/HoldablesScreen.h"

#include "player/players/PlayerService.h"
#include "world/analytics/HoldablesEvent.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::Screen {

using namespace Engine;
using Analytics::GameAnalyticsEvent::HoldablesEvent;
using ItemSystem::AItem;
using ItemSystem::Holdables::HoldableItem;
using ProfileSystem::PrivateProfileService;
using Utils::ServiceLocator;

ItemSystem::ItemList HoldablesScreen::Items() const {
    const auto profile = ServiceLocator::Get<PrivateProfileService>();
    ItemSystem::ItemList items;
    for (const auto& item :
        ServiceLocator::Get<ItemSystem::ItemService>()->GetAllItemsOfType<HoldableItem>()) {
        if (item->Cloneable && profile->ItemCanBeShown(*item))
            items.push_back(item);
    }
    std::ranges::stable_partition(
        items, [this](const Ref<AItem>& item) { return _orderFilter->Match(*item); });
    return items;
}

void HoldablesScreen::Use(const HotBar::FavoriteCellData& cell) {
    ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
        cell.Item->Id(), HoldablesEvent::HoldableOriginType::HoldableScreen, true);
}

}
