/*
 * Hands out copies of one blueprint node and takes them back for reuse. PoolObject does the
 * bookkeeping, and the overrides here wrap its calls with activation, parenting and the IPoolable
 * callbacks. OnCreate comes after activation, OnRecycle after deactivation and detachment.
 */
#include "foundation/pools/PoolSceneNode.h"

#include "engine/values/Format.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

using namespace Engine;

namespace {

void NotifyComponents(const SceneNode& node, void (IPoolable::*callback)()) {
    for (const Handle<IPoolable>& component : node.GetAll<IPoolable>()) {
        if (component)
            ((*component).*callback)();
    }
}

}

int SceneNodePoolReference::BlueprintIdOf(const SceneNode& node) {
    const Handle<SceneNodePoolReference> reference = node.Get<SceneNodePoolReference>();
    return reference ? reference->BlueprintId : node.Id();
}

Ref<SceneNode> PoolSceneNode::CreateAs() {
    // Nodes can be destroyed outside the pool. They leave both lists first, so that the base class
    // cannot hand out a dead one.
    for (Instances* instances : {&_inactiveInstances, &_activeInstances})
        std::erase_if(*instances, [](const Ref<SceneNode>& node) { return node->IsDestroyed(); });

    const Ref<SceneNode> instance = PoolObject::CreateAs();
    instance->SetActive(true);
    NotifyComponents(*instance, &IPoolable::OnCreate);
    return instance;
}

Ref<SceneNode> PoolSceneNode::Create(const Placement& placement) {
    const Ref<SceneNode> instance = CreateAs();
    // The parent comes first: attaching keeps the local place, so a world position set earlier
    // would shift with the parent.
    if (placement.Parent)
        instance->SetParent(placement.Parent.Get(), OnReparent::KeepLocalPlace);
    if (placement.Position)
        instance->Transform().SetPosition(*placement.Position);
    if (placement.Rotation)
        instance->Transform().SetRotation(*placement.Rotation);
    return instance;
}

Ref<SceneNode> PoolSceneNode::NewObject() {
    if (!Original)
        throw MissingReferenceError("[PoolSceneNode] -> Original blueprint cannot be null.");
    const Ref<SceneNode> instance(&Copy(*Original));
    // With two active and one inactive instances listed, the suffix is "# 3". Numbers can recur,
    // because CreateAs drops destroyed nodes from the count.
    instance->SetName(
        Format("{0} # {1}", Original->Name(), _activeInstances.size() + _inactiveInstances.size()));
    // Set before OnConstruct, so that the callbacks can already look up the blueprint.
    instance->Ensure<SceneNodePoolReference>().BlueprintId = Original->Id();
    NotifyComponents(*instance, &IPoolable::OnConstruct);
    return instance;
}

void PoolSceneNode::Recycle(const Ref<SceneNode>& instance) {
    if (instance) {
        instance->SetActive(false);
        instance->SetParent(nullptr, OnReparent::KeepLocalPlace);
        NotifyComponents(*instance, &IPoolable::OnRecycle);
    }
    PoolObject::Recycle(instance);
}

void PoolSceneNode::Clear() {
    for (const Ref<SceneNode>& instance : AllInstances())
        Destroy(*instance);
    PoolObject::Clear();
}

}
