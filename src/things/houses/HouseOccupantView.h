#pragma once

#include "engine/scene/SceneNode.h"
#include "foundation/callbacks/CancellableCallbackHelper.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Puts a house on its plot, with the same front as the plot.
class HouseOccupantView final : public Engine::Component, public Entities::IEntityPartController {
public:
    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;
    void Initialize(Entities::EntityActor& actor) override;

private:
    using Vessel = Entities::Components::OccupantComponent::Optional;
    using Changes = Utils::CancellableCallbackHelper<Vessel>;

    Engine::Task<> OnVesselChanged(Engine::CancellationToken token, Vessel vessel);

    const Engine::Ref<Changes> _onVesselChanged =
        Engine::Make<Changes>(Engine::Callback<Engine::Task<>(Engine::CancellationToken, Vessel)>(
            this, &HouseOccupantView::OnVesselChanged));
    Engine::Handle<Engine::Transform> _viewTransform;
    // The local position that the house's template has.
    Engine::Vector3 _placeOnPlot;
};

}
