#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

enum class WeaponQuickAccessType { Weapon, Outfit };

// An item that can be had at a tap during a hunt.
struct QuickAccessItemData {
    Engine::Ref<ItemSystem::AItem> Item;
    WeaponQuickAccessType Type{};
};

// Knows the weapons and outfits for a hunt, and what the player has and uses of them.
class ShooterHotbarModel {
public:
    ShooterHotbarModel() = delete;

    // Of the catalogue's items for hunts, those with any of these tags.
    static std::vector<QuickAccessItemData> ItemsWith(const TagSystem::TagArray& tags);

    // Whether the player may use it.
    static bool IsAvailable(const QuickAccessItemData& data);

    // Whether he has the weapon in his hand, or the outfit's power.
    static bool IsInUse(const QuickAccessItemData& data);

    // Takes the weapon, or puts the outfit on. Does nothing without a player.
    static void Use(const QuickAccessItemData& data);
};

}
