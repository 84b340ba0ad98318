#pragma once

#include "things/property/AOwnable.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class APlayerController;
}

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Registers the vehicle and its owner with VehicleService.
class OwnableVehicle final : public AOwnable {
public:
    // Whether the local player is, or once was, the owner.
    bool OwnedByLocalPlayer() const { return _ownedByLocalPlayer; }

    void OnStarted() override;

protected:
    void Add(const EntityId& owner) override;
    void Remove(const EntityId& owner) override;

private:
    void OnPlayerAdded(const Engine::Ref<Player::APlayerController>& player);

    bool _ownedByLocalPlayer = false;
};

}
