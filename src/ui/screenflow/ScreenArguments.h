#pragma once

#include "engine/values/TypeName.h"

#include <any>

namespace Quenlow::ScreenFlow {

enum class WhenBusy : bool;

// The arguments that a command passes to the elements that it shows and hides: one value, or none. A record
// is stored as a copy. An object is stored by reference, and can be read as any of its classes and
// interfaces.
class ScreenArguments {
    template <class T>
    using Read = std::conditional_t<std::is_polymorphic_v<T>, T, const T>;

public:
    ScreenArguments() = default;

    ScreenArguments(std::nullptr_t) {}

    // Refuses calls that leave out the arguments: WhenBusy is the parameter after them.
    ScreenArguments(WhenBusy) = delete;

    template <class T>
    ScreenArguments(const Engine::Ref<T>& object) {
        if (const Engine::Lifetime* lifetime = Engine::Detail::LifetimeOf(object.Get()))
            _object = Engine::Ref<Engine::Counted>(lifetime->Object);
    }

    template <class T>
    ScreenArguments(const Engine::Handle<T>& object)
        : ScreenArguments(object.Hold()) {}

    template <class Record>
        requires(!std::is_same_v<Record, ScreenArguments> && !std::is_pointer_v<Record> &&
                 std::is_copy_constructible_v<Record>)
    ScreenArguments(Record record)
        : _record(std::move(record)) {
        static_assert(!std::is_polymorphic_v<Record>, "Objects are handed over by reference.");
    }

    explicit operator bool() const { return _object || _record.has_value(); }

    // The value as a T; throws CastError if it is something else or none.
    template <class T>
    Read<T>& As() const {
        if (Read<T>* value = TryAs<T>())
            return *value;
        throw Engine::CastError("The screen's arguments are no " + Engine::FullTypeName<T>() + ".");
    }

    // The value as a T, or none if it is something else.
    template <class T>
    Read<T>* TryAs() const {
        if constexpr (std::is_polymorphic_v<T>)
            return dynamic_cast<T*>(_object.Get());
        else
            return std::any_cast<T>(&_record);
    }

private:
    Engine::Ref<Engine::Counted> _object;
    std::any _record;
};

}
