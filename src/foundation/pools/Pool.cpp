/*
 * Keeps the table of scene object pools, keyed by blueprint id, behind the templates of Pool.
 * GetPool only looks up, while PoolOf also creates a missing pool.
 */
#include "foundation/pools/Pool.h"

#include "engine/values/OrderedMap.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

using namespace Engine;

namespace {

struct SceneNodePools {
    OrderedMap<int, Ref<PoolSceneNode>> ByBlueprintId;
};

auto& ScenePools() {
    return Part<SceneNodePools>().ByBlueprintId;
}

}

Ref<PoolSceneNode> Pool::GetPool(const Handle<SceneNode>& node) {
    if (!node) {
        Log::Error("[Pool:CreateOrGetPool()] -> SceneNode cant be null.");
        return nullptr;
    }
    return ScenePools().ValueOr(SceneNodePoolReference::BlueprintIdOf(*node), nullptr);
}

PoolSceneNode& Pool::PoolOf(SceneNode& node) {
    if (const Ref<PoolSceneNode> pool = GetPool(node))
        return *pool;
    return *ScenePools().Add(SceneNodePoolReference::BlueprintIdOf(node), Make<PoolSceneNode>(node));
}

void Pool::ClearPoolOf(const SceneNode& node) {
    // Taking the pool out of the table first means the next PoolOf for this blueprint starts a new
    // one.
    if (const auto pool = ScenePools().Take(SceneNodePoolReference::BlueprintIdOf(node)))
        (*pool)->Clear();
}

void Pool::ClearAll() {
    PoolObject<>::ClearAllPools();
    // The pools were emptied above; dropping the table entries keeps later lookups from finding
    // them.
    ScenePools().Clear();
}

}
