#pragma once

#include "engine/core/Counted.h"

#include <any>

namespace Quenlow::AddressableExtras {

// Identifies for whom something is loaded: an object, which equals only itself, or a value with equality and
// a hash, such as the id of an entity.
class Petitioner {
public:
    // Keeps the object's memory, so that no later object at the same address can be mistaken for it.
    template <class T>
        requires std::is_polymorphic_v<T>
    Petitioner(T* object)
        : Petitioner(Hold(object), Erased()) {}

    template <class T>
    Petitioner(const Engine::Ref<T>& object)
        : Petitioner(object.Get()) {}

    template <class T>
    Petitioner(const Engine::Handle<T>& object)
        : Petitioner(object.Get()) {}

    template <class Value>
        requires(!std::is_same_v<Value, Petitioner> && !std::is_pointer_v<Value> &&
                 requires(const Value& value) { std::hash<Value>()(value); })
    Petitioner(Value value)
        : Petitioner(std::move(value), Erased()) {}

    friend bool operator==(const Petitioner& a, const Petitioner& b) {
        return a._hash == b._hash && a._value.type() == b._value.type() && a._equals(a._value, b._value);
    }

    std::size_t Hash() const { return _hash; }

private:
    struct Erased {};

    template <class Value>
    Petitioner(Value value, Erased)
        : _hash(std::hash<Value>()(value))
        , _value(std::move(value))
        , _equals([](const std::any& a, const std::any& b) {
            return std::any_cast<const Value&>(a) == std::any_cast<const Value&>(b);
        }) {}

    static Engine::Ref<Engine::Counted> Hold(const auto* object) {
        const Engine::Lifetime* lifetime = Engine::Detail::LifetimeOf(object);
        if (!lifetime)
            throw Engine::ArgumentNullError("petitioner");
        return Engine::Ref<Engine::Counted>(lifetime->Object);
    }

    std::size_t _hash;
    std::any _value;
    bool (*_equals)(const std::any&, const std::any&);
};

}

template <>
struct std::hash<Quenlow::AddressableExtras::Petitioner> {
    std::size_t operator()(const Quenlow::AddressableExtras::Petitioner& petitioner) const {
        return petitioner.Hash();
    }
};
