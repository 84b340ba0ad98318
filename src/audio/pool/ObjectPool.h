#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/tasks/Disposable.h"

#include <vector>

namespace QLCore::AudioSystem::SubSystems::ObjectPool {

template <class T>
class IObjectPool {
public:
    virtual ~IObjectPool() = default;
    virtual T Get() = 0;
    virtual void Release(T element) = 0;
    virtual void Clear() = 0;
};

// Keeps up to maxSize idle elements for reuse. The element that was released last is handed out first.
template <class T>
class ObjectPool final : public IObjectPool<T>, public Engine::IDisposable {
public:
    using ElementCallback = Engine::Callback<void(const T&)>;

    // Only createFunc is required. With collectionCheck, releasing an element that is already in the pool
    // only logs a warning.
    ObjectPool(Engine::Callback<T()> createFunc, ElementCallback onGet, ElementCallback onRelease,
        ElementCallback onDestroy, bool collectionCheck, int initialSize, int warmUpElements, int maxSize)
        : _createFunc(std::move(createFunc))
        , _onGet(std::move(onGet))
        , _onRelease(std::move(onRelease))
        , _onDestroy(std::move(onDestroy))
        , _collectionCheck(collectionCheck)
        , _maxSize(maxSize) {
        if (!_createFunc)
            throw Engine::ArgumentNullError("createFunc");
        if (maxSize <= 0)
            throw Engine::ArgumentError("maxSize", "Max Size must be greater than 0");
        _idle.reserve(static_cast<std::size_t>(std::max({initialSize, warmUpElements, 0})));
        for (int i = 0; i < warmUpElements; ++i)
            _idle.push_back(Create());
    }

    // An idle element, or else a new one.
    T Get() override {
        T element;
        if (_idle.empty()) {
            element = Create();
        } else {
            element = std::move(_idle.back());
            _idle.pop_back();
        }
        Call(_onGet, element);
        return element;
    }

    // Returns an element to the pool, or destroys it if the pool is full.
    void Release(T element) override {
        if (_collectionCheck && std::ranges::find(_idle, element) != _idle.end()) {
            Engine::Log::Warning("Trying to release an object that has already been released to the pool.");
            return;
        }
        Call(_onRelease, element);
        if (CountInactive() < _maxSize)
            _idle.push_back(std::move(element));
        else
            Call(_onDestroy, element);
    }

    // Destroys the idle elements. Elements in use are left alone.
    void Clear() override {
        for (const T& element : std::exchange(_idle, {}))
            Call(_onDestroy, element);
        _countAll = 0;
    }

    void Dispose() override { Clear(); }

    // Elements made since the beginning or the last Clear.
    int CountAll() const { return _countAll; }

    // Idle elements.
    int CountInactive() const { return static_cast<int>(_idle.size()); }

private:
    T Create() {
        ++_countAll;
        return _createFunc();
    }

    static void Call(const ElementCallback& callback, const T& element) {
        if (callback)
            callback(element);
    }

    const Engine::Callback<T()> _createFunc;
    const ElementCallback _onGet;
    const ElementCallback _onRelease;
    const ElementCallback _onDestroy;
    const bool _collectionCheck;
    const int _maxSize;
    std::vector<T> _idle;
    int _countAll = 0;
};

}
