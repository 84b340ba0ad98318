#pragma once

#include "engine/core/Counted.h"
#include "engine/values/OrderedMap.h"

#include <typeindex>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Holds at most one value of each class derived from TBase. Values are found by their exact class. They are
// listed in the order in which their classes were first added.
template <class TBase>
class TypeIndexedCollection {
public:
    // Adds a value, replacing an earlier one of the same class.
    void Add(Engine::Ref<TBase> value) {
        const std::type_index type = typeid(*value);
        _values.Set(type, std::move(value));
    }

    template <class Range>
    void AddRange(const Range& values) {
        for (const auto& value : values)
            Add(value);
    }

    void Clear() { _values.Clear(); }

    // Throws KeyNotFoundError if there is none.
    template <class T>
    Engine::Ref<T> Get() const {
        if (Engine::Ref<T> value = TryGet<T>())
            return value;
        throw Engine::KeyNotFoundError("There is no " + Engine::FullTypeName<T>() + " in the collection.");
    }

    // The value, or none.
    template <class T>
    Engine::Ref<T> TryGet() const {
        const Engine::Ref<TBase>* value = _values.Find(typeid(T));
        return value ? Engine::Ref<T>(static_cast<T*>(value->Get())) : nullptr;
    }

    std::vector<Engine::Ref<TBase>> Values() const { return _values.Values(); }

private:
    Engine::OrderedMap<std::type_index, Engine::Ref<TBase>> _values;
};

}
