#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"
#include "player/players/LocalPlayerController.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// A place at a building where the player delivers something by walking into its trigger. It can be seen,
// there and on the map, only while he is expected.
class DeliverySpot final : public Engine::Component {
public:
    // Beside this, with an id that was written down; this registers it.
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    BuildingType _buildingType{};

    using Player = Engine::Ref<Gameplay::Player::LocalPlayerController>;

    Engine::EventPort<void(const Player&, DeliverySpot&)>& PlayerMadeTheDelivery() {
        return _playerMadeTheDelivery;
    }

    BuildingType Building() const { return _buildingType; }

    void TurnSpotOn();
    void TurnSpotOff();

    void OnStarted() override { Begin().Forget(); }

    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnDestroyed() override;

private:
    // It can't be hidden before: its entity would never come to be.
    Engine::Task<> Begin();

    Engine::Event<void(const Player&, DeliverySpot&)> _playerMadeTheDelivery;
};

}
