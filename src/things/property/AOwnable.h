#pragma once

#include "engine/scene/Component.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Base of components that register their entity and its owner with the service for that kind of property, for
// as long as the object exists.
class AOwnable : public Engine::Component, public IEntityPartController {
public:
    const EntityId& Id() const { return _id; }

    void Initialize(EntityActor& actor) override {
        _id = actor.Id();
        _owner = actor.GetComponent<Components::PublicOwnerComponent>();
        _owner->OwnerChanged().Subscribe(this, &AOwnable::OnOwnerChanged);
    }

    void OnDestroyed() override {
        if (_owner && _owner->Owner())
            Remove(*_owner->Owner());
    }

protected:
    // None until the server has announced the owner.
    Components::PublicOwnerComponent::Optional Owner() const {
        return _owner ? _owner->Owner() : std::nullopt;
    }

    virtual void Add(const EntityId& owner) = 0;
    // The service may already be gone at shutdown.
    virtual void Remove(const EntityId& owner) = 0;

private:
    void OnOwnerChanged(const Components::PublicOwnerComponent::Optional& owner) {
        if (owner)
            Add(*owner);
    }

    EntityId _id;
    Engine::Ref<Components::PublicOwnerComponent> _owner;
};

}
