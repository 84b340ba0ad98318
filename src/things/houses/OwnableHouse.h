#pragma once

#include "engine/scene/Component.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Tells the HouseService whose house this is, and when it has gone.
class OwnableHouse final : public Engine::Component, public IEntityPartController {
public:
    // Of the house.
    const EntityId& Id() const { return _id; }

    void Initialize(EntityActor& actor) override;
    void OnDestroyed() override;

private:
    void OnOwnerChanged(const Components::PublicOwnerComponent::Optional& owner);

    EntityId _id;
    Engine::Ref<Components::PublicOwnerComponent> _owner;
};

}
