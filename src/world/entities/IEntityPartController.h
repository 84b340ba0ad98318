#pragma once

#include "world/entities/EntityActor.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// A component of a scene object that makes up a part of the object's entity. See EntityBehaviour.
class IEntityPartController {
public:
    virtual ~IEntityPartController() = default;

    // What the part adds to the entity's state.
    virtual std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId&) { return {}; }

    // The entity is registered, with what all parts have added: now they can listen to it.
    virtual void Initialize(EntityActor&) {}
};

}
