#pragma once

#include "engine/scene/Template.h"
#include "foundation/pools/PoolObject.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

// Identifies the pool of a scene object. The pool adds this component to each object that it creates.
class SceneNodePoolReference final : public Engine::Component, public IPoolable {
public:
    int BlueprintId = 0;

    // Makes the object a blueprint of its own.
    void MarkAsBlueprint() { BlueprintId = Node().Id(); }

    // The id of the object's blueprint; without one, the object's own id.
    static int BlueprintIdOf(const Engine::SceneNode& node);
};

// The pool of the copies of one blueprint. A free object is inactive and has no parent; it is otherwise
// reused unchanged. IPoolable components on the object itself, not on its children, are notified.
class PoolSceneNode final : public PoolObject<Engine::SceneNode> {
public:
    const Engine::Handle<Engine::SceneNode> Original;

    explicit PoolSceneNode(Engine::SceneNode& original)
        : PoolObject(true)
        , Original(original) {}

    Engine::Ref<Engine::SceneNode> CreateAs() override;
    // Hands out an object, attaches it to the parent and then sets its position and rotation in the world.
    Engine::Ref<Engine::SceneNode> Create(const Engine::Placement& placement);
    void Recycle(const Engine::Ref<Engine::SceneNode>& instance) override;
    // Also destroys the objects.
    void Clear() override;

protected:
    Engine::Ref<Engine::SceneNode> NewObject() override;
};

}
