#include "world/entities/EntityMessageDispatcher.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using namespace Engine;

void EntityMessageDispatcher::Dispatch(const Ref<AEntityMessage>& message) {
    const Ref<EntityActor>* known = _actors.Find(message->Subject());
    const Ref<EntityActor> actor = known ? *known : _makeMissingActor(message->Subject());
    actor->Enqueue(message);
}

void EntityMessageDispatcher::SetPaused(bool isPaused) {
    _isPaused = isPaused;
    // An actor that goes on may handle a message at once, and that may add or remove others.
    for (const Ref<EntityActor>& actor : _actors.Values())
        actor->SetPaused(isPaused);
}

}
