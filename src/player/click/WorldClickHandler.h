#pragma once

#include "engine/scene/Layers.h"
#include "player/click/IWorldClick.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

namespace Data {

class InteractionContext;

}

// Finds what lies under a press on the world, asks what can be done there, and does what the press decides.
// Only what is near enough to the player counts, when he presses and when it is done.
class WorldClickHandler final : public Engine::Component, public Data::IWorldClick {
public:
    // Without the player's own layer, or his back would be in the way.
    Engine::LayerMask _targetLayers = Engine::LayerMask::All();
    float _raycastLength = 100;
    // Things so near to where the ray has met something count as well.
    float _raycastMargin = 0.5f;
    float _maxDistanceFromPlayer = 30;

    using ClickedPort = Engine::EventPort<Data::InteractionCommands(const Data::IWorldClickInfo&)>;

    ClickedPort& Clicked() override { return _clicked; }

    Engine::Ref<Data::IWorldClickInteraction> Begin(Engine::Handle<Engine::Camera> camera,
        const Engine::Ray& ray, Data::WorldClickInteractiveSelectCommandHandler selectHandler) override;

private:
    using ContextRef = Engine::Ref<Data::InteractionContext>;

    ContextRef Build(Engine::Handle<Engine::Camera> camera, const Engine::Ray& ray) const;
    std::vector<Data::RayCastCollisionData> FindTargets(std::span<const Engine::RaycastHit> hits) const;
    Data::InteractionCommands FindCandidates(const Data::IWorldClickInfo& click) const;
    bool IsInReach(const Data::InteractionCommand& command) const;
    // A new press ends the former one only when it ends itself.
    Engine::Task<> Perform(
        ContextRef click, ContextRef former, Data::WorldClickInteractiveSelectCommandHandler selectHandler);

    Engine::Event<Data::InteractionCommands(const Data::IWorldClickInfo&)> _clicked;
    ContextRef _current;
    Engine::Ref<Entities::Components::TransformComponent> _playerTransform;
};

}
