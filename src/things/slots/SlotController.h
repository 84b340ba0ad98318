#pragma once

#include "engine/tasks/Disposable.h"
#include "session/connection/ServerConnection.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/SlotComponent.h"
#include "world/slots/BaseSlot.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using Entities::EntityId;
using Entities::Clickable::InteractionCommand;

// A seat to tap. It asks the server for the place, taken or not: the answer decides who sits there.
class SlotController : public BaseSlot,
                       public Entities::Clickable::AClickableEntity,
                       public Entities::IEntityPartController,
                       public Engine::IDisposable,
                       public Entities::IOwnableEntity {
public:
    using OptionalId = Entities::Components::SlotComponent::Optional;

    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    // How one sits there.
    Engine::Handle<AnimatorExtras::AAnimationOverride> _animationData;
    // None for a seat that is taken in other ways.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _sitCommand;

    const EntityId& Id() const { return _id; }

    bool IsOccupied() const { return Occupant().has_value(); }

    // The entity that has the place.
    OptionalId Occupant() const { return _slotComponent ? _slotComponent->Occupant() : std::nullopt; }

    Engine::EventPort<void(const OptionalId&)>& OnOccupantChanged() { return _onOccupantChanged; }

    void Sit();

    void UpdateSafeRespawn(Engine::Handle<Engine::Transform> transform) {
        _safeRespawn = std::move(transform);
    }

    // Whether a seat with an entity of its own or above has a command.
    bool ValidateSitCommand() const;

    std::vector<Engine::Ref<InteractionCommand>> Commands() override;
    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const EntityId& entity) override;

    // The seat is about to go with its house or vehicle: brings out who sits there. Only this client knows.
    void Dispose() override;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    void RegisterEntity(const std::string& parentId) override;

    void OnStarted() override;
    void OnDestroyed() override;

protected:
    virtual Engine::Ref<Entities::Components::SlotComponent> MakeSlotComponent();

private:
    void TellOccupantChanged(const OptionalId& occupant) { _onOccupantChanged.Raise(occupant); }

    void BringOut(const EntityId& occupant);

    std::string _owner;
    EntityId _id;
    Engine::Event<void(const OptionalId&)> _onOccupantChanged;
    Engine::Ref<Server::ServerConnection> _serverConnection;
    Engine::Handle<Entities::EntitySystem> _entitySystem;
    Engine::Handle<Player::PlayerService> _playerService;
    Engine::Ref<Entities::Components::SlotComponent> _slotComponent;
};

}
