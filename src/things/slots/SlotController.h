#pragma once

#include "engine/tasks/Disposable.h"
#include "things/slots/ASlotController.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using Entities::EntityId;
using Entities::Clickable::InteractionCommand;

// A seat that players sit on. A seat without a command is offered by another object, such as its vehicle.
class SlotController : public ASlotController, public Engine::IDisposable, public Entities::IOwnableEntity {
public:
    using OptionalId = Entities::Components::SlotComponent::Optional;

    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    // For a seat in a vehicle: where players get out if something is between the seat and the first place,
    // such as the wall of a locked house. The last one must always be free.
    std::vector<Engine::Handle<Engine::Transform>> _otherRespawns;

    bool IsOccupied() const { return Occupant().has_value(); }

    // The occupant's entity, or none.
    OptionalId Occupant() const { return Slot() ? Slot()->Occupant() : std::nullopt; }

    Engine::EventPort<void(const OptionalId&)>& OnOccupantChanged() { return _onOccupantChanged; }

    void Sit();

    Engine::Handle<Engine::Transform> SafeRespawn() const override;

    void UpdateSafeRespawn(Engine::Handle<Engine::Transform> transform) {
        _safeRespawn = std::move(transform);
    }

    // False if the seat belongs to an entity but has no command.
    bool ValidateSitCommand() const;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const EntityId& entity) override;

    // Moves the occupant out before the seat is destroyed with its house or vehicle. Acts on this client
    // only.
    void Dispose() override;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    void RegisterEntity(const std::string& parentId) override;

private:
    void OnPerformed() override { Sit(); }

    void NotifyOccupantChanged(const OptionalId& occupant);

    void MoveOut(const EntityId& occupant);

    std::string _owner;
    // Whether the local player has requested the seat, and nobody has taken it since.
    bool _isRequested = false;
    Engine::Event<void(const OptionalId&)> _onOccupantChanged;
};

}
