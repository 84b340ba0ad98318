#pragma once

#include "engine/scene/Layers.h"
#include "player/click/IWorldClick.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

namespace Data {

class InteractionContext;

}

class SeenRay;

// Finds the objects under a press on the world, collects their commands and performs the resulting one. Only
// commands within reach of the player count, both when he presses and when the command is performed.
class WorldClickHandler final : public Engine::Component, public Data::IWorldClick {
public:
    // Must not include the player's own layer, or his back would block clicks.
    Engine::LayerMask _targetLayers = Engine::LayerMask::All();
    float _raycastLength = 100;
    // Colliders within this distance of a hit are targets as well, if the camera shows them.
    float _raycastMargin = 0.5f;
    float _maxDistanceFromPlayer = 30;

    using ClickedPort = Engine::EventPort<Data::InteractionCommands(const Data::IWorldClickInfo&)>;

    ClickedPort& Clicked() override { return _clicked; }

    Engine::Ref<Data::IWorldClickInteraction> Begin(Engine::Handle<Engine::Camera> camera,
        const Engine::Ray& ray, Data::WorldClickInteractiveSelectCommandHandler selectHandler) override;

    void Refuse(const Engine::Ref<const Data::SerializedInteractionCommand>& command,
        const Data::RayCastCollisionData& target, const Engine::Callback<void()>& giveReason) override;

private:
    using ContextRef = Engine::Ref<Data::InteractionContext>;

    ContextRef Build(Engine::Handle<Engine::Camera> camera, const Engine::Ray& ray);
    std::vector<Data::RayCastCollisionData> FindTargets(
        std::span<const Engine::RaycastHit> hits, const SeenRay& seen) const;
    // Finds all commands, refused ones among them.
    Data::InteractionCommands FindCommands(const Data::InteractionContext& click) const;
    bool IsInReach(const Data::InteractionCommand& command) const;
    // Waits for the end of the press, and performs the command that results from it. The former press is
    // cancelled only when the new one ends.
    Engine::Task<> Perform(
        ContextRef click, ContextRef former, Data::WorldClickInteractiveSelectCommandHandler selectHandler);

    Engine::Event<Data::InteractionCommands(const Data::IWorldClickInfo&)> _clicked;
    ContextRef _current;
    // The press for which commands are being collected, or none.
    ContextRef _asking;
    // Where the player stands. His entity may have an older position, which the server has sent back to him.
    Engine::Handle<Engine::Transform> _playerTransform;
};

}
