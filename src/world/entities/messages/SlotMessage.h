#pragma once

#include "world/entities/messages/OccupyMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// A slot has a new occupant, or none.
class SlotMessage final : public AEntityMessage {
public:
    // The messages about one change to the slot and to its occupant. The slot's message must be dispatched
    // first.
    struct Pair {
        Engine::Ref<SlotMessage> Slot;
        Engine::Ref<OccupyMessage> Occupy;
    };

    SlotMessage(EntityId subject, std::optional<EntityId> occupant)
        : AEntityMessage(std::move(subject))
        , Occupant(std::move(occupant)) {}

    static Pair CreatePair(const EntityId& vessel, const EntityId& occupant, bool occupied) {
        using Optional = std::optional<EntityId>;
        return {Engine::Make<SlotMessage>(vessel, occupied ? Optional(occupant) : Optional()),
            Engine::Make<OccupyMessage>(occupant, occupied ? Optional(vessel) : Optional())};
    }

    ComponentType GetComponentType() const override;

    const std::optional<EntityId> Occupant;
};

}
