#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"
#include "player/players/LocalPlayerController.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// A place at a building where the player delivers an item by walking into its trigger. It is visible, there
// and on the map, only while it is a target.
class DeliverySpot final : public Engine::Component {
public:
    // On the same object, with an authored id. This component registers it.
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    BuildingType _buildingType{};

    using Player = Engine::Ref<Gameplay::Player::LocalPlayerController>;

    Engine::EventPort<void(const Player&, DeliverySpot&)>& PlayerMadeTheDelivery() {
        return _playerMadeTheDelivery;
    }

    BuildingType Building() const { return _buildingType; }

    void TurnSpotOn();
    void TurnSpotOff();

    void OnStarted() override { RegisterAndHide().Forget(); }

    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnDestroyed() override;

private:
    // Registers the entity, then hides the spot. A spot that was hidden first would never get its entity.
    Engine::Task<> RegisterAndHide();

    Engine::Event<void(const Player&, DeliverySpot&)> _playerMadeTheDelivery;
};

}
