#pragma once

#include "engine/tasks/Disposable.h"
#include "things/slots/ASlotController.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using Entities::EntityId;
using Entities::Clickable::InteractionCommand;

// A seat. Without a command, it is taken in other ways.
class SlotController : public ASlotController, public Engine::IDisposable, public Entities::IOwnableEntity {
public:
    using OptionalId = Entities::Components::SlotComponent::Optional;

    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;

    bool IsOccupied() const { return Occupant().has_value(); }

    // The entity that has the place.
    OptionalId Occupant() const { return Slot() ? Slot()->Occupant() : std::nullopt; }

    Engine::EventPort<void(const OptionalId&)>& OnOccupantChanged() { return _onOccupantChanged; }

    void Sit();

    void UpdateSafeRespawn(Engine::Handle<Engine::Transform> transform) {
        _safeRespawn = std::move(transform);
    }

    // Whether a seat with an entity of its own or above has a command.
    bool ValidateSitCommand() const;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const EntityId& entity) override;

    // The seat is about to go with its house or vehicle: brings out who sits there. Only this client knows.
    void Dispose() override;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    void RegisterEntity(const std::string& parentId) override;

private:
    void OnPerformed() override { Sit(); }

    void TellOccupantChanged(const OptionalId& occupant) { _onOccupantChanged.Raise(occupant); }

    void BringOut(const EntityId& occupant);

    std::string _owner;
    Engine::Event<void(const OptionalId&)> _onOccupantChanged;
};

}
