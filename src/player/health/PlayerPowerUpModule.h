#pragma once

#include "foundation/values/ObservableValue.h"
#include "player/health/PlayerPowerUp.h"

namespace Quenlow::Zimbary::Gameplay::Player::PowerUp {

class IPlayerPowerUpModuleDelegate {
public:
    virtual ~IPlayerPowerUpModuleDelegate() = default;
    // The part of each hit that the player's clothes absorb, as a fraction of 1.
    virtual void ApplyDamageReduction(float damageReductionValue) = 0;
};

// Determines a player's power-up from his clothes: the first available one that is active.
class PlayerPowerUpModule final : public Engine::Counted {
public:
    PlayerPowerUpModule(IPlayerPowerUpModuleDelegate& moduleDelegate, PowerUpList availablePowerUps)
        : _moduleDelegate(moduleDelegate)
        , _availablePowerUps(std::move(availablePowerUps)) {}

    void OnItemsEquipped(const std::vector<int>& itemIds);

    // None initially.
    const Engine::Handle<PlayerPowerUp>& CurrentPowerUp() const { return _currentPowerUp.Value(); }

    Engine::EventPort<void(const Engine::Handle<PlayerPowerUp>&)>& CurrentPowerUpChanged() {
        return _currentPowerUp.Changed();
    }

private:
    const Engine::Handle<IPlayerPowerUpModuleDelegate> _moduleDelegate;
    const PowerUpList _availablePowerUps;
    Utils::ObservableValue<Engine::Handle<PlayerPowerUp>> _currentPowerUp;
};

}
