#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

enum class WeaponQuickAccessType { Weapon, Outfit };

// An item that the player can use with one tap during a hunt.
struct QuickAccessItemData {
    Engine::Ref<ItemSystem::AItem> Item;
    WeaponQuickAccessType Type{};
};

// Knows the weapons and outfits for a hunt, and which of them the player owns and uses.
class ShooterHotbarModel {
public:
    ShooterHotbarModel() = delete;

    // The catalogue's items for hunts that have any of these tags.
    static std::vector<QuickAccessItemData> ItemsWith(const TagSystem::TagArray& tags);

    // Whether the player may use it, or does so already.
    static bool IsAvailable(const QuickAccessItemData& data);

    // Whether the player holds the weapon, or wears the outfit and has its power-up.
    static bool IsInUse(const QuickAccessItemData& data);

    // Puts the weapon into the player's hand, or the outfit on him. Does nothing without a local player.
    static void Use(const QuickAccessItemData& data);
};

}
