#pragma once

#include "engine/scene/Scene.h"
#include "engine/values/TypeName.h"

#include <mutex>
#include <thread>

// Base of components with a single instance; T is the component's own class. The first instance stays, and
// survives scene changes if its object has no parent. A later instance destroys its own object. Classes that
// override the callbacks must call those of this base.
template <class T>
class BaseVXComponentSingleton : public Engine::Component {
public:
    // The prefix of the component's log messages: "[Name] ".
    const std::string& Tag() {
        if (_tag.empty())
            _tag = "[" + Engine::ShortTypeName<T>() + "] ";
        return _tag;
    }

    void OnCreated() override {
        if (_instance && _instance.Get() != this) {
            Engine::Destroy(Node());
            return;
        }
        _instance = static_cast<T*>(this);
        if (!Node().Parent())
            Engine::Part<Engine::Scenes>().Keep(Node());
    }

    void OnDestroyed() override {
        if (_instance.Get() == this)
            _instance = nullptr;
    }

protected:
    // Static, because all threads share it. The handle of an instance from an earlier run of the engine reads
    // as none.
    static inline Engine::Handle<T> _instance;

private:
    std::string _tag;
};

// A singleton that is searched for at its first use. Main thread only.
template <class T>
class VXComponentSingleton : public BaseVXComponentSingleton<T> {
public:
    // The instance, or none if no active one is loaded.
    static Engine::Handle<T> Instance() {
        if (!BaseVXComponentSingleton<T>::_instance)
            BaseVXComponentSingleton<T>::_instance = Engine::FindAny<T>();
        return BaseVXComponentSingleton<T>::_instance;
    }
};

// A singleton that other threads may use too. They get the known instance; only the thread on which an
// instance was created may search for one.
template <class T>
class ThreadSafeVXComponentSingleton : public BaseVXComponentSingleton<T> {
    using Base = BaseVXComponentSingleton<T>;

public:
    static Engine::Handle<T> Instance() {
        const std::lock_guard lock(_lock);
        if (Base::_instance)
            return Base::_instance;
        if (std::this_thread::get_id() != _mainThreadId)
            throw Engine::InvalidOperationError("Trying to get ComponentSingleton T outside main thread!");
        return Base::_instance = Engine::FindAny<T>();
    }

    void OnCreated() override {
        const std::lock_guard lock(_lock);
        Base::OnCreated();
        _mainThreadId = std::this_thread::get_id();
    }

    void OnDestroyed() override {
        const std::lock_guard lock(_lock);
        Base::OnDestroyed();
    }

private:
    static inline std::mutex _lock;
    static inline std::thread::id _mainThreadId;
};
