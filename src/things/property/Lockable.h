#pragma once

#include "engine/scene/Component.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Gives the object of an entity access to the entity's lock.
class Lockable final : public Engine::Component, public IEntityPartController {
public:
    bool Locked() const { return _lockableComponent->Lock(); }

    Engine::EventPort<void(const bool&)>& LockChanged() { return _lockChanged; }

    void Initialize(EntityActor& actor) override {
        _lockableComponent = actor.GetComponent<Components::LockableComponent>();
        _lockableComponent->LockChanged().Subscribe(this, &Lockable::OnLockChanged);
    }

private:
    void OnLockChanged(const bool& isLocked) { _lockChanged.Raise(isLocked); }

    Engine::Ref<Components::LockableComponent> _lockableComponent;
    Engine::Event<void(const bool&)> _lockChanged;
};

}
