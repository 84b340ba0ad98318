#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// What a thing does: a door opens, a drink is raised.
class ModeMessage final : public AEntityMessage {
public:
    ModeMessage(EntityId subject, int state)
        : AEntityMessage(std::move(subject))
        , State(state) {}

    ComponentType GetComponentType() const override;

    const int State;
};

}
