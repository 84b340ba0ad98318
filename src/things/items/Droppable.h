#pragma once

#include "engine/scene/SceneNode.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Keeps an item that lies in the world at the place that the server knows.
class Droppable final : public Engine::Component, public IEntityPartController {
public:
    // The part of the model that is put there, such as the foot of a bottle; none for its root.
    Engine::Handle<Engine::Transform> _pivot;

    void Initialize(EntityActor& actor) override;

private:
    void UpdateTransform(const Engine::Counted& source);

    Engine::Ref<Components::TransformComponent> _transformComponent;
    Engine::Handle<Engine::Transform> _viewTransform;
};

}
