#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The mode of a thing has changed, for example because a door was opened.
class ModeMessage final : public AEntityMessage {
public:
    ModeMessage(EntityId subject, int state)
        : AEntityMessage(std::move(subject))
        , State(state) {}

    ComponentType GetComponentType() const override;

    const int State;
};

}
