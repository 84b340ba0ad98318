#include "player/health/PlayerPowerUpModule.h"

#include "foundation/services/ServiceLocator.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Player::PowerUp {

using namespace Engine;

void PlayerPowerUpModule::OnItemsEquipped(const std::vector<int>& itemIds) {
    const auto items = Utils::ServiceLocator::Get<ItemSystem::ItemService>()
                           ->GetItemsOfType<ItemSystem::Avatar::AAvatarItemBase>(itemIds);
    const auto active = std::ranges::find_if(
        _availablePowerUps, [&](const auto& powerUp) { return powerUp->IsPowerUpActive(items); });
    _currentPowerUp.SetValue(active == _availablePowerUps.end() ? nullptr : *active);
    _moduleDelegate->ApplyDamageReduction(
        CurrentPowerUp() ? CurrentPowerUp()->DamageReductionPercentage() : 0);
}

}
