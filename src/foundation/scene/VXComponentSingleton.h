#pragma once

#include "engine/scene/Scene.h"
#include "engine/values/TypeName.h"

#include <mutex>
#include <thread>

// Base of components of which there is one at a time; T is the component's own class. The first to wake
// stays, and survives scene changes if its object has no parent; a later one destroys its own object. Classes
// that override the callbacks call those of their base.
template <class T>
class BaseVXComponentSingleton : public Engine::Component {
public:
    // What the component's log lines begin with: "[Name] ".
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
    // Shared by all threads, hence no part of the running engine. What an earlier run has left reads as none.
    static inline Engine::Handle<T> _instance;

private:
    std::string _tag;
};

// A single component that is found when it is first asked for. Main thread only.
template <class T>
class VXComponentSingleton : public BaseVXComponentSingleton<T> {
public:
    // The component, or none if no active one is loaded.
    static Engine::Handle<T> Instance() {
        if (!BaseVXComponentSingleton<T>::_instance)
            BaseVXComponentSingleton<T>::_instance = Engine::FindAny<T>();
        return BaseVXComponentSingleton<T>::_instance;
    }
};

// The same for components that other threads ask for, too: these get the one that is known, but only the
// thread on which a component of the class has woken may search.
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
