#pragma once

#include "engine/values/OrderedMap.h"
#include "world/entities/EntityActor.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Passes messages to the actors of their entities. Messages for an unknown entity are kept until it is
// registered with its components.
class EntityMessageDispatcher {
public:
    using Actors = Engine::OrderedMap<EntityId, Engine::Ref<EntityActor>>;
    using MissingActorFactory = std::function<Engine::Ref<EntityActor>(const EntityId&)>;

    EntityMessageDispatcher(const Actors& actors, MissingActorFactory makeMissingActor)
        : _actors(actors)
        , _makeMissingActor(std::move(makeMissingActor)) {}

    void Dispatch(const Engine::Ref<AEntityMessage>& message);

    // The dispatcher is paused while a scene loads. Then all actors keep their messages.
    bool IsPaused() const { return _isPaused; }

    void SetPaused(bool isPaused);

private:
    const Actors& _actors;
    const MissingActorFactory _makeMissingActor;
    bool _isPaused = false;
};

}
