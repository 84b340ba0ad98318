#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// An avatar makes a gesture; -1 ends the gesture.
class GestureMessage final : public AEntityMessage {
public:
    GestureMessage(EntityId subject, int gestureId)
        : AEntityMessage(std::move(subject))
        , GestureId(gestureId) {}

    ComponentType GetComponentType() const override;

    const int GestureId;
};

}
