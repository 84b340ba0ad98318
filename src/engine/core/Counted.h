#pragma once

#include "engine/core/Error.h"
#include "engine/core/MainThread.h"

#include <atomic>
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

namespace Engine {

class Counted;

// The reference counts of one object. They outlive the object for as long as a handle observes it.
struct Lifetime {
    std::atomic<int> Holders = 1;
    std::atomic<int> Observers = 1;
    // Set once the engine has destroyed the object, though its memory may still be held.
    std::atomic<bool> Destroyed = false;
    Counted* Object = nullptr;

    void Hold() { Holders.fetch_add(1, std::memory_order_relaxed); }

    // Adds a reference, unless the last one has already been released. Returns whether it was added.
    bool TryHold();
    void Release();

    void Observe() { Observers.fetch_add(1, std::memory_order_relaxed); }

    void StopObserving();

    bool IsAlive() const {
        return !Destroyed.load(std::memory_order_acquire) && Holders.load(std::memory_order_acquire) > 0;
    }
};

// Base of the objects that tasks, callbacks, Ref and Handle refer to: it counts references. The count begins
// at one, which belongs to the caller of Make; so a constructor may already start tasks and subscribe. Such
// objects live on the heap only. The last reference may be released on any thread: the object is deleted on
// the main thread.
class Counted {
public:
    Counted(const Counted&) = delete;
    Counted& operator=(const Counted&) = delete;

    Lifetime& LifetimeOf() const { return *_lifetime; }

    // Whether an object's memory always stays until the frame ends, even if the last reference is released
    // earlier. A class whose owner guarantees that shadows this with true.
    static constexpr bool StaysUntilFrameEnds = false;

protected:
    Counted();
    virtual ~Counted();

private:
    friend struct Lifetime;

    Lifetime* const _lifetime;
};

namespace Detail {

template <class T>
Lifetime* LifetimeOf(T* object) {
    if (!object)
        return nullptr;
    if constexpr (std::is_base_of_v<Counted, std::remove_cv_t<T>>) {
        return &object->LifetimeOf();
    } else {
        static_assert(
            std::is_polymorphic_v<T>, "Only counted objects and their interfaces can be referred to.");
        const auto* counted = dynamic_cast<const Counted*>(object);
        if (!counted)
            throw InvalidOperationError("The object behind the interface is not counted.");
        return &counted->LifetimeOf();
    }
}

[[noreturn]] void ThrowMissingReference();

}

// A strong reference: the object lives at least as long as this.
template <class T>
class Ref {
public:
    Ref() = default;

    Ref(std::nullptr_t) {}

    // Adds a reference to an object that is already held.
    explicit Ref(T* object)
        : _object(object)
        , _lifetime(Detail::LifetimeOf(object)) {
        if (_lifetime)
            _lifetime->Hold();
    }

    // Takes over a reference that the caller has already counted.
    static Ref Adopt(T* object, Lifetime* lifetime) {
        Ref result;
        result._object = object;
        result._lifetime = lifetime;
        return result;
    }

    Ref(const Ref& other)
        : _object(other._object)
        , _lifetime(other._lifetime) {
        if (_lifetime)
            _lifetime->Hold();
    }

    Ref(Ref&& other) noexcept
        : _object(std::exchange(other._object, nullptr))
        , _lifetime(std::exchange(other._lifetime, nullptr)) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other)
        : _object(other._object)
        , _lifetime(other._lifetime) {
        if (_lifetime)
            _lifetime->Hold();
    }

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(Ref<U>&& other) noexcept
        : _object(std::exchange(other._object, nullptr))
        , _lifetime(std::exchange(other._lifetime, nullptr)) {}

    ~Ref() {
        if (_lifetime)
            _lifetime->Release();
    }

    Ref& operator=(Ref other) noexcept {
        std::swap(_object, other._object);
        std::swap(_lifetime, other._lifetime);
        return *this;
    }

    T* Get() const { return _object; }

    explicit operator bool() const { return _object != nullptr; }

    T& operator*() const {
        if (!_object)
            Detail::ThrowMissingReference();
        return *_object;
    }

    T* operator->() const { return &**this; }

    friend bool operator==(const Ref& a, const Ref& b) { return a._lifetime == b._lifetime; }

    friend bool operator==(const Ref& a, std::nullptr_t) { return !a._object; }

private:
    template <class U>
    friend class Ref;
    template <class U>
    friend class Handle;

    T* _object = nullptr;
    Lifetime* _lifetime = nullptr;
};

// A weak reference: it reads as none once the object is destroyed or deleted. Using an empty handle throws
// MissingReferenceError, so test a handle only where absence is a case of its own. Only the main thread may
// read a handle. Used as a key, a handle stays the same after the object has gone.
template <class T>
class Handle {
public:
    Handle() = default;

    Handle(std::nullptr_t) {}

    Handle(T* object)
        : Handle(object, Detail::LifetimeOf(object)) {}

    Handle(T& object)
        : Handle(&object) {}

    Handle(const Handle& other)
        : Handle(other._object, other._lifetime) {}

    Handle(Handle&& other) noexcept
        : _object(std::exchange(other._object, nullptr))
        , _lifetime(std::exchange(other._lifetime, nullptr)) {}

    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Handle(const Handle<U>& other)
        : Handle(other.Get(), other._lifetime) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Handle(const Ref<U>& other)
        : Handle(other._object, other._lifetime) {}

    ~Handle() {
        if (_lifetime)
            _lifetime->StopObserving();
    }

    Handle& operator=(Handle other) noexcept {
        std::swap(_object, other._object);
        std::swap(_lifetime, other._lifetime);
        return *this;
    }

    // The object, or none.
    T* Get() const { return _lifetime && _lifetime->IsAlive() ? _object : nullptr; }

    explicit operator bool() const { return Get() != nullptr; }

    T& operator*() const {
        if (T* object = Get())
            return *object;
        Detail::ThrowMissingReference();
    }

    // Holds the object during the call, which may release its last other reference.
    auto operator->() const {
        if constexpr (requires { requires T::StaysUntilFrameEnds; }) {
            return &**this;
        } else {
            Ref<T> held = Hold();
            if (!held)
                Detail::ThrowMissingReference();
            return held;
        }
    }

    // A strong reference to the object, or none if it has gone. Safe on any thread.
    Ref<T> Hold() const {
        if (!_lifetime || _lifetime->Destroyed || !_lifetime->TryHold())
            return nullptr;
        return Ref<T>::Adopt(_object, _lifetime);
    }

    // The same object seen as another of its classes or interfaces, or none.
    template <class U>
    Handle<U> As() const {
        return Handle<U>(dynamic_cast<U*>(Get()));
    }

    // Equal if both observe the same object, dead or alive, or if both are empty.
    friend bool operator==(const Handle& a, const Handle& b) { return a._lifetime == b._lifetime; }

    friend bool operator==(const Handle& a, std::nullptr_t) { return !a.Get(); }

    std::size_t Hash() const { return std::hash<Lifetime*>()(_lifetime); }

private:
    template <class U>
    friend class Handle;

    Handle(T* object, Lifetime* lifetime)
        : _object(object)
        , _lifetime(lifetime) {
        if (_lifetime)
            _lifetime->Observe();
    }

    T* _object = nullptr;
    Lifetime* _lifetime = nullptr;
};

// Makes a counted object; the caller gets the first reference.
template <class T, class... Arguments>
Ref<T> Make(Arguments&&... arguments) {
    T* object = new T(std::forward<Arguments>(arguments)...);
    return Ref<T>::Adopt(object, &object->LifetimeOf());
}

}

template <class T>
struct std::hash<Engine::Handle<T>> {
    std::size_t operator()(const Engine::Handle<T>& handle) const { return handle.Hash(); }
};

template <class T>
struct std::hash<Engine::Ref<T>> {
    std::size_t operator()(const Engine::Ref<T>& ref) const { return std::hash<T*>()(ref.Get()); }
};
