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
    // An actor that is resumed may handle a message at once, which may add or remove actors. Values returns a
    // copy.
    for (const Ref<EntityActor>& actor : _actors.Values())
        actor->SetPaused(isPaused);
}

}
