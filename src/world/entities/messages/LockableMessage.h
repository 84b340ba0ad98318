#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// A house or vehicle was locked or unlocked.
class LockableMessage final : public AEntityMessage {
public:
    LockableMessage(EntityId subject, bool lock)
        : AEntityMessage(std::move(subject))
        , Lock(lock) {}

    ComponentType GetComponentType() const override;

    const bool Lock;
};

}
