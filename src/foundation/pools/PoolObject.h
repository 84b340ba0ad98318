#pragma once

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "foundation/pools/IPoolable.h"

#include <algorithm>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

// Reuses objects of one class, so that they need not be created and destroyed each time. The object that has
// been free for the longest time is reused first. PoolObject<> is the base of all pools.
template <class T = void>
class PoolObject;

template <>
class PoolObject<void> : public Engine::Counted {
public:
    // Whether the pool creates a new object when none is free.
    bool CanAutoGenerateInstances() const { return _canAutoGenerateInstances; }

    // Removes all objects, including those that are handed out.
    virtual void Clear() = 0;

    // All pools created since the start or the last ClearAllPools.
    static const std::vector<Engine::Ref<PoolObject<>>>& AllPools() { return Engine::Part<Pools>().All; }

    static void ClearAllPools() {
        for (const Engine::Ref<PoolObject<>>& pool : std::exchange(Engine::Part<Pools>().All, {}))
            pool->Clear();
    }

protected:
    explicit PoolObject(bool canAutoGenerateInstances)
        : _canAutoGenerateInstances(canAutoGenerateInstances) {
        Engine::Part<Pools>().All.emplace_back(this);
    }

private:
    struct Pools {
        std::vector<Engine::Ref<PoolObject<>>> All;
    };

    const bool _canAutoGenerateInstances;
};

template <class T>
class PoolObject : public PoolObject<> {
public:
    using Instances = std::vector<Engine::Ref<T>>;

    // The new pool becomes the current one for T.
    PoolObject()
        : PoolObject(std::is_default_constructible_v<T>) {}

    // The current pool for T, or none.
    static Engine::Ref<PoolObject> Instance() { return Engine::Part<Current>().Pool; }

    // Returns the object to the current pool for T, if there is one.
    static void RecycleInstance(const Engine::Ref<T>& instance) {
        if (const auto pool = Instance())
            pool->Recycle(instance);
    }

    const Instances& ActiveInstances() const { return _activeInstances; }

    const Instances& InactiveInstances() const { return _inactiveInstances; }

    // All objects: first those that are handed out, then the free ones.
    Instances AllInstances() const {
        Instances all = _activeInstances;
        all.insert(all.end(), _inactiveInstances.begin(), _inactiveInstances.end());
        return all;
    }

    // Hands out an object. Returns none if none is free and the pool cannot create one.
    virtual Engine::Ref<T> CreateAs() {
        Engine::Ref<T> instance;
        if (!_inactiveInstances.empty()) {
            instance = _inactiveInstances.front();
            _inactiveInstances.erase(_inactiveInstances.begin());
        } else if (CanAutoGenerateInstances()) {
            instance = NewObject();
            Notify(*instance, &IPoolable::OnConstruct);
        } else {
            return nullptr;
        }
        _activeInstances.push_back(instance);
        Notify(*instance, &IPoolable::OnCreate);
        return instance;
    }

    // Returns an object to the pool that has handed it out.
    virtual void Recycle(const Engine::Ref<T>& instance) {
        if (!instance) {
            Engine::Log::Warning("[PoolObject:Recycle()] -> Instance cannot be null.");
            return;
        }
        const auto found = std::ranges::find(_activeInstances, instance);
        if (found == _activeInstances.end()) {
            Engine::Log::Warning("[PoolObject:Recycle()] -> ActiveInstance does not contains the instance.");
            return;
        }
        const Engine::Ref<T> returned = *found;
        _activeInstances.erase(found);
        _inactiveInstances.push_back(returned);
        Notify(*returned, &IPoolable::OnRecycle);
    }

    // Adds an object, unchanged, to the free ones.
    void AddInstance(Engine::Ref<T> instance) { _inactiveInstances.push_back(std::move(instance)); }

    void FillInstances(const Instances& instances) {
        for (const Engine::Ref<T>& instance : instances)
            AddInstance(instance);
    }

    void Clear() override {
        _activeInstances.clear();
        _inactiveInstances.clear();
        Engine::Part<Current>().Pool = nullptr;
    }

protected:
    explicit PoolObject(bool canAutoGenerateInstances)
        : PoolObject<>(canAutoGenerateInstances) {
        Engine::Part<Current>().Pool = Engine::Ref(this);
    }

    virtual Engine::Ref<T> NewObject() {
        if constexpr (std::is_default_constructible_v<T>)
            return Engine::Make<T>();
        else
            return nullptr;
    }

    Instances _activeInstances;
    Instances _inactiveInstances;

private:
    struct Current {
        Engine::Ref<PoolObject> Pool;
    };

    static void Notify(T& instance, void (IPoolable::*callback)()) {
        if constexpr (std::is_base_of_v<IPoolable, T> || !std::is_final_v<T>) {
            if (auto* poolable = dynamic_cast<IPoolable*>(&instance))
                (poolable->*callback)();
        }
    }
};

}
