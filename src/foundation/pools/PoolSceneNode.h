#pragma once

#include "engine/scene/Template.h"
#include "foundation/pools/PoolObject.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

// Tells to which pool a scene object belongs. The pool puts one on every object that it makes.
class SceneNodePoolReference final : public Engine::Component, public IPoolable {
public:
    int BlueprintId = 0;

    // Lets the object count as a blueprint of its own.
    void MarkAsBlueprint() { BlueprintId = Node().Id(); }

    // The id of the blueprint that the object was copied from, or its own.
    static int BlueprintIdOf(const Engine::SceneNode& node);
};

// The pool of the scene objects that are copied from one blueprint. An object that is free is inactive and
// has no parent; otherwise it comes back as it was. The IPoolable components on the object itself are told.
class PoolSceneNode final : public PoolObject<Engine::SceneNode> {
public:
    const Engine::Handle<Engine::SceneNode> Original;

    explicit PoolSceneNode(Engine::SceneNode& original)
        : PoolObject(true)
        , Original(original) {}

    Engine::Ref<Engine::SceneNode> CreateAs() override;
    // Hands out an object and then puts it under the parent, as it is, and to the place in the world.
    Engine::Ref<Engine::SceneNode> Create(const Engine::Placement& placement);
    void Recycle(const Engine::Ref<Engine::SceneNode>& instance) override;
    // Also destroys the objects.
    void Clear() override;

protected:
    Engine::Ref<Engine::SceneNode> NewObject() override;
};

}
