#pragma once

#include "engine/scene/SceneNode.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Puts a thing that lies in the world to where the server knows it.
class Droppable final : public Engine::Component, public IEntityPartController {
public:
    // What of the model stands at that place, as the foot of a bottle; none for its root.
    Engine::Handle<Engine::Transform> _pivot;

    void Initialize(EntityActor& actor) override;

private:
    void UpdateTransform(const Engine::Counted& source);

    Engine::Ref<Components::TransformComponent> _transformComponent;
    Engine::Handle<Engine::Transform> _viewTransform;
};

}
