#pragma once

#include "engine/core/Event.h"

#include <cmath>
#include <ranges>
#include <string_view>

namespace Quenlow::Zimbary::Gameplay::Utils {

template <class T>
concept IsContainer = std::ranges::range<T> && requires { typename T::value_type; };

// A value with events for its changes, to be used as a field. A copy has the same value and the same
// subscribers. Values are compared with ==; a Ref or shared_ptr therefore by identity. Main thread only.
template <class T>
class ObservableValue {
    static_assert(!IsContainer<T> || std::is_convertible_v<T, std::string_view>,
        "Lists are compared by identity: hold a shared_ptr to one.");

public:
    ObservableValue() = default;

    explicit ObservableValue(T initial)
        : _value(std::move(initial)) {}

    const T& Value() const { return _value; }

    // Stores the value. If it differs from the old one, raises Changed, then ChangedWithPrevious.
    void SetValue(T value) {
        const T previous = std::exchange(_value, std::move(value));
        if (AreEqual(previous, _value))
            return;
        // Copies, because a subscriber may set the value again; the subscribers after it still get this one.
        if (!_changed.IsEmpty())
            _changed.Raise(T(_value));
        if (!_changedWithPrevious.IsEmpty())
            _changedWithPrevious.Raise(previous, T(_value));
    }

    Engine::EventPort<void(const T& current)>& Changed() { return _changed; }

    Engine::EventPort<void(const T& previous, const T& current)>& ChangedWithPrevious() {
        return _changedWithPrevious;
    }

private:
    static bool AreEqual(const T& a, const T& b) {
        if constexpr (std::is_floating_point_v<T>) {
            if (std::isnan(a) && std::isnan(b))
                return true;
        }
        return a == b;
    }

    Engine::Event<void(const T&, const T&)> _changedWithPrevious;
    Engine::Event<void(const T&)> _changed;
    T _value{};
};

}
