#pragma once

#include "session/connection/ServerConnection.h"
#include "world/commands/ASingleCommandEntity.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/EntitySystem.h"
#include "world/entities/IEntityPartController.h"
#include "world/slots/BaseSlot.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// Base of slots that a player requests from the server by tapping them. Each slot is an entity of its own,
// which is removed with its object.
class ASlotController : public Entities::Clickable::ASingleCommandEntity<BaseSlot>,
                        public Entities::IEntityPartController {
public:
    // The occupant's pose.
    Engine::Handle<AnimatorExtras::AAnimationOverride> _animationData;

    const Entities::EntityId& Id() const { return _id; }

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;

    void OnStarted() override;

protected:
    // Creates the component that knows the occupant.
    virtual Engine::Ref<Entities::Components::SlotComponent> MakeSlotComponent();

    // Requests the slot, even if it is occupied: the server decides who gets it.
    void RequestSlot(const std::string& owner) const;

    // None until the entity is constructed.
    const Engine::Ref<Entities::Components::SlotComponent>& Slot() const { return _slotComponent; }

    const Engine::Ref<Server::ServerConnection>& Connection() const { return _serverConnection; }

    const Engine::Handle<Entities::EntitySystem>& EntitySystem() const { return _entitySystem; }

    const Engine::Handle<Player::PlayerService>& Players() const { return _playerService; }

private:
    Entities::EntityId _id;
    Engine::Ref<Entities::Components::SlotComponent> _slotComponent;
    Engine::Ref<Server::ServerConnection> _serverConnection;
    Engine::Handle<Entities::EntitySystem> _entitySystem;
    Engine::Handle<Player::PlayerService> _playerService;
};

}
