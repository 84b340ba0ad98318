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

// Lets a thing go where its vessel goes, as into a hand. What the server says of its place meanwhile waits
// until it is free again.
class OccupantView final : public Engine::Component, public Entities::IEntityPartController {
public:
    // How the thing sits in its vessel: by this part of its model, or none for its root.
    Engine::Handle<Engine::Transform> _pivot;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const EntityId& entity) override;
    void Initialize(EntityActor& actor) override;

    void UnlockTransform() { _occupancyLock.reset(); }

    // For whoever authors things: the pivot takes over the place of the model, which moves to the root.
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
