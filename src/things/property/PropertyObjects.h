#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/values/OrderedMap.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// The scene objects of houses or vehicles, as far as they are there or being made: one for each entity,
// however often the server announces it.
class PropertyObjects final : public Engine::Counted {
public:
    using Creation = Engine::Task<Engine::Ref<EntityActor>>;

    // Makes the entity's object by this function, unless that has begun already. All who ask get the same
    // outcome. One that failed can be made again. The token tells that the object is no longer wanted.
    Creation Create(EntitySystem& entities, const EntityId& id,
        const std::function<Creation(Engine::CancellationToken)>& make);

    // The server that they belong to has gone: stops what is being made, and forgets the rest.
    void Clear();

private:
    struct Entry {
        Engine::Ref<EntityActor> Actor;
        Creation Made;
    };

    void Forget(const EntityActor& actor);

    Engine::OrderedMap<EntityId, Entry> _entries;
    Engine::CancellationSource _source;
};

}
