#include "activities/shooter/ui/ShooterHotbarModel.h"

#include "player/players/PlayerService.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

using namespace Engine;
using ItemSystem::AItem;
using ItemSystem::ItemService;
using ItemSystem::Outfit::OutfitItem;
using ItemSystem::Weapon::WeaponItem;
using Player::LocalPlayerController;
using Utils::ServiceLocator;

namespace {

const Ref<LocalPlayerController>& LocalPlayer() {
    return ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
}

std::optional<WeaponQuickAccessType> TypeOf(const AItem& item) {
    if (dynamic_cast<const WeaponItem*>(&item))
        return WeaponQuickAccessType::Weapon;
    if (dynamic_cast<const OutfitItem*>(&item))
        return WeaponQuickAccessType::Outfit;
    return {};
}

// Wearing the clothes is not enough: the outfit only counts with its power-up.
bool HasPowerOf(const LocalPlayerController& player, const OutfitItem& outfit) {
    const auto& powerUp = player.PlayerPowerUpModule()->CurrentPowerUp();
    return powerUp && powerUp->PowerUpTag() && outfit.PowerUpTag &&
           powerUp->PowerUpTag()->Id == outfit.PowerUpTag->Id;
}

}

std::vector<QuickAccessItemData> ShooterHotbarModel::ItemsWith(const TagSystem::TagArray& tags) {
    std::vector<QuickAccessItemData> items;
    for (const Ref<AItem>& item : ServiceLocator::Get<ItemService>()->GetAllItemsWithTagCategory(
             TagSystem::TagCategory::ShooterMinigame)) {
        const auto isOf = [&](const Ref<TagSystem::Tag>& tag) { return item->ContainsTag(tag->Id); };
        const std::optional<WeaponQuickAccessType> type = TypeOf(*item);
        if (type && std::ranges::any_of(tags, isOf))
            items.push_back({item, *type});
    }
    return items;
}

bool ShooterHotbarModel::IsAvailable(const QuickAccessItemData& data) {
    // Something that he got for an ad is shown for as long as he uses it.
    return IsInUse(data) || (!data.Item->IsShowIfOwned() && !data.Item->IsStorePack()) ||
           ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->UserHasAccessToItem(*data.Item);
}

bool ShooterHotbarModel::IsInUse(const QuickAccessItemData& data) {
    const auto& player = LocalPlayer();
    if (!player)
        return false;
    if (data.Type == WeaponQuickAccessType::Weapon) {
        const auto held = player->HoldableInHand();
        return held && held->Item->Id() == data.Item->Id();
    }
    const auto& outfit = dynamic_cast<const OutfitItem&>(*data.Item);
    return player->IsPlayerUsingOutfit(outfit) && HasPowerOf(*player, outfit);
}

void ShooterHotbarModel::Use(const QuickAccessItemData& data) {
    const auto& player = LocalPlayer();
    if (!player)
        return;
    if (data.Type == WeaponQuickAccessType::Weapon)
        player->Hold(data.Item->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
    else
        player->OutfitSelected(dynamic_cast<const OutfitItem&>(*data.Item));
}

}
