/*
 * Pairs an entity with the number of a sound and names AudioSourceComponent as the receiver; the
 * number is fixed at construction.
 */
#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// An entity plays a sound, or none.
class AudioSourceMessage final : public AEntityMessage {
public:
    AudioSourceMessage(EntityId subject, int audioId)
        : AEntityMessage(std::move(subject))
        , AudioId(audioId) {}

    ComponentType GetComponentType() const override;

    const int AudioId;
};

}
