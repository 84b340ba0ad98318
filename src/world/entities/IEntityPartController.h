#pragma once

#include "world/entities/EntityActor.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// A component of a scene object that provides a part of its entity's state. See EntityBehaviour.
class IEntityPartController {
public:
    virtual ~IEntityPartController() = default;

    // Creates the entity components of this part.
    virtual std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId&) { return {}; }

    // Called when the entity is registered with the components of all parts, to which this part can
    // subscribe.
    virtual void Initialize(EntityActor&) {}
};

}
