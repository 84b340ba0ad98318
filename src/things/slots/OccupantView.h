#pragma once

#include "engine/scene/SceneNode.h"
#include "foundation/callbacks/CancellableCallbackHelper.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/EntitySystem.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using Entities::EntityActor;
using Entities::EntityId;

// Attaches an entity's object to its vessel, such as a hand. Meanwhile the entity's TransformComponent is
// locked: updates from the server apply once the entity is detached.
class OccupantView final : public Engine::Component, public Entities::IEntityPartController {
public:
    // The part of the model that is attached to the vessel; none for its root.
    Engine::Handle<Engine::Transform> _pivot;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const EntityId& entity) override;
    void Initialize(EntityActor& actor) override;

    void UnlockTransform() { _occupancyLock.reset(); }

    // For authoring: moves the offset of the model into the pivot, and the model to its parent's origin.
    void BakeOffsetFromModel(Engine::Transform& source) const;

private:
    using Vessel = Entities::Components::OccupantComponent::Optional;
    using Changes = Utils::CancellableCallbackHelper<Vessel>;

    Engine::Task<> OnVesselChanged(Engine::CancellationToken token, Vessel vessel);
    void Detach();

    const Engine::Ref<Changes> _onVesselChanged =
        Engine::Make<Changes>(Engine::Callback<Engine::Task<>(Engine::CancellationToken, Vessel)>(
            this, &OccupantView::OnVesselChanged));
    Engine::Ref<Entities::Components::TransformComponent> _transformComponent;
    std::optional<Entities::Components::TransformComponent::LockHandle> _occupancyLock;
    Engine::Handle<Engine::Transform> _viewTransform;
};

}
