#include "things/property/PropertyObjects.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using namespace Engine;

PropertyObjects::Creation PropertyObjects::Create(
    EntitySystem& entities, const EntityId& id, const std::function<Creation(CancellationToken)>& make) {
    if (const Entry* known = _entries.Find(id))
        return known->Made;
    // A creation that fails removes its entity, so this also makes room for another one.
    const Ref<EntityActor> actor = entities.RegisterEntity(id);
    actor->Removed().Subscribe(this, [this, actor = actor.Get()] { Forget(*actor); });
    const Creation made = make(_source.Token());
    if (!made.IsCompleted())
        _entries.Set(id, {actor, made});
    return made;
}

void PropertyObjects::Forget(const EntityActor& actor) {
    const Entry* entry = _entries.Find(actor.Id());
    if (entry && entry->Actor.Get() == &actor)
        _entries.Remove(actor.Id());
}

void PropertyObjects::Clear() {
    _entries.Clear();
    _source.Cancel();
    _source = CancellationSource();
}

}
