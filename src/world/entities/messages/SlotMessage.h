#pragma once

#include "world/entities/messages/OccupyMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// Who sits in a seat, or nobody.
class SlotMessage final : public AEntityMessage {
public:
    // What a change of seats means for both sides. The seat's message goes first.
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
