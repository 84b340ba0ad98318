#pragma once

#include "world/items/AvatarItem.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::Player::PowerUp {

// A bonus for players who wear enough items with a certain tag.
class PlayerPowerUp final : public Engine::DataAsset {
public:
    Engine::Handle<TagSystem::Tag> _powerUpTag;
    int _minEquipToPowerUp = 0;
    // As a fraction of 1.
    float _damageReductionPercentage = 0;

    const Engine::Handle<TagSystem::Tag>& PowerUpTag() const { return _powerUpTag; }

    float DamageReductionPercentage() const { return _damageReductionPercentage; }

    bool IsPowerUpActive(
        const std::vector<Engine::Ref<ItemSystem::Avatar::AAvatarItemBase>>& equippedItems) const {
        const auto isTagged = [this](const auto& item) { return item->ContainsTag(_powerUpTag->Id); };
        return std::ranges::count_if(equippedItems, isTagged) >= _minEquipToPowerUp;
    }
};

using PowerUpList = std::vector<Engine::Handle<PlayerPowerUp>>;

}
