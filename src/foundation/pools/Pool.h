#pragma once

#include "foundation/pools/PoolSceneNode.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

template <class T>
concept SceneObject = std::same_as<T, Engine::SceneNode> || std::derived_from<T, Engine::Component>;

template <class T>
concept PlainObject = !SceneObject<T>;

// Reuses copies of scene objects, and plain objects. There is one pool for each blueprint and one for each
// class of plain objects. A scene object may be identified by one of its components; the functions then
// return the same component of the copy.
class Pool {
public:
    Pool() = delete;

    // --- Scene objects ---

    // Returns a copy of the blueprint, a reused or a new one. The placement may contain a parent, to which
    // the copy is attached first, and a position and rotation in the world: {parent}, or {parent, position,
    // rotation}.
    template <SceneObject T>
    static Engine::Handle<T> Instantiate(
        const Engine::Handle<T>& blueprint, const Engine::Placement& placement = {}) {
        if (!blueprint) {
            Engine::Log::Error("[Pool:Instantiate()] -> Blueprint cant be null.");
            return nullptr;
        }
        const Engine::Ref<Engine::SceneNode> instance = PoolOf(NodeOf(*blueprint)).Create(placement);
        if constexpr (std::same_as<T, Engine::SceneNode>)
            return instance;
        else
            return instance->template Get<T>();
    }

    // Returns a copy to its pool. An object without a pool is ignored.
    template <SceneObject T>
    static void Destroy(const Engine::Handle<T>& instance) {
        if (!CanUse(instance, "Destroy"))
            return;
        Engine::SceneNode& node = NodeOf(*instance);
        if (const auto pool = GetPool(node))
            pool->Recycle(Engine::Ref(&node));
    }

    // Adds an object, unchanged, to the free ones of its blueprint.
    template <SceneObject T>
    static void AddInstance(const Engine::Handle<T>& instance) {
        if (!CanUse(instance, "AddInstance"))
            return;
        Engine::SceneNode& node = NodeOf(*instance);
        PoolOf(node).AddInstance(Engine::Ref(&node));
    }

    // Destroys all copies of a blueprint. The instance is the blueprint or one of the copies.
    template <SceneObject T>
    static void ClearPool(const Engine::Handle<T>& instance) {
        if (CanUse(instance, "ClearPool"))
            ClearPoolOf(NodeOf(*instance));
    }

    // The pool of the object's blueprint, or none.
    static Engine::Ref<PoolSceneNode> GetPool(const Engine::Handle<Engine::SceneNode>& node);

    // --- Plain objects ---

    template <PlainObject T>
    static Engine::Ref<T> Construct() {
        return PoolOfType<T>().CreateAs();
    }

    template <PlainObject T>
    static void Dispose(const Engine::Ref<T>& instance) {
        PoolOfType<T>().Recycle(instance);
    }

    template <PlainObject T>
    static void AddInstance(const Engine::Ref<T>& instance) {
        if (CanUse(instance, "AddInstance"))
            PoolOfType<T>().AddInstance(instance);
    }

    template <PlainObject T>
    static void ClearPool(const Engine::Ref<T>& instance) {
        if (!CanUse(instance, "ClearPool"))
            return;
        if (const auto pool = PoolObject<T>::Instance())
            pool->Clear();
    }

    // --- Both ---

    template <class Instances>
    static void FillInstances(const Instances& instances) {
        for (const auto& instance : instances)
            AddInstance(instance);
    }

    // Empties every pool and destroys all copies.
    static void ClearAll();

private:
    static Engine::SceneNode& NodeOf(Engine::SceneNode& node) { return node; }

    static Engine::SceneNode& NodeOf(const Engine::Component& component) { return component.Node(); }

    static PoolSceneNode& PoolOf(Engine::SceneNode& node);
    static void ClearPoolOf(const Engine::SceneNode& node);

    template <class T>
    static PoolObject<T>& PoolOfType() {
        const auto pool = PoolObject<T>::Instance();
        return pool ? *pool : *Engine::Make<PoolObject<T>>();
    }

    template <class Reference>
    static bool CanUse(const Reference& instance, std::string_view operation) {
        if (instance)
            return true;
        Engine::Log::Error("[Pool:" + std::string(operation) + "()] -> Instance cant be null.");
        return false;
    }
};

}
