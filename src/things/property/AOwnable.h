#pragma once

#include "engine/scene/Component.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Base of components that register their entity and its owner with the service for that kind of property, for
// as long as the entity exists.
class AOwnable : public Engine::Component, public IEntityPartController {
public:
    const EntityId& Id() const { return _id; }

    void Initialize(EntityActor& actor) override {
        _id = actor.Id();
        _owner = actor.GetComponent<Components::PublicOwnerComponent>();
        _owner->OwnerChanged().Subscribe(this, &AOwnable::OnOwnerChanged);
        // The object itself exists until the end of the frame, when the owner may already have a new one.
        actor.Removed().Subscribe(this, &AOwnable::GiveUp);
    }

    void OnDestroyed() override { GiveUp(); }

protected:
    // None until the server has announced the owner, and after the entity has been removed.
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

    void GiveUp() {
        const Engine::Ref<Components::PublicOwnerComponent> owner = std::exchange(_owner, nullptr);
        if (owner && owner->Owner())
            Remove(*owner->Owner());
    }

    EntityId _id;
    Engine::Ref<Components::PublicOwnerComponent> _owner;
};

}
