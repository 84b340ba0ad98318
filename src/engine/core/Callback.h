#pragma once

#include "engine/core/Counted.h"

#include <array>
#include <cstring>
#include <memory>

namespace Engine {

namespace Detail {

// The function that a callback calls, with its object if it is a member function. It does not keep the object
// alive.
template <class Signature>
struct Target;

template <class Result, class... Arguments>
struct Target<Result(Arguments...)> {
    using Call = Result (*)(const Target&, Arguments&&...);

    void* Object = nullptr;
    std::shared_ptr<void> Function;
    std::array<std::byte, 2 * sizeof(void*)> Method = {};
    Call Invoke = nullptr;

    template <class C, class M>
    static Target OfMethod(C* object, M method) {
        Target target;
        target.Object = const_cast<void*>(static_cast<const void*>(object));
        static_assert(sizeof(M) == sizeof target.Method);
        std::memcpy(target.Method.data(), &method, sizeof method);
        target.Invoke = [](const Target& self, Arguments&&... arguments) -> Result {
            M called;
            std::memcpy(&called, self.Method.data(), sizeof called);
            return (static_cast<C*>(self.Object)->*called)(std::forward<Arguments>(arguments)...);
        };
        return target;
    }

    template <class F>
    static Target OfFunction(F function) {
        Target target;
        target.Function = std::make_shared<F>(std::move(function));
        target.Invoke = [](const Target& self, Arguments&&... arguments) -> Result {
            return static_cast<Result>(
                (*static_cast<F*>(self.Function.get()))(std::forward<Arguments>(arguments)...));
        };
        return target;
    }

    friend bool operator==(const Target&, const Target&) = default;
};

}

// Something to call later: an object with one of its member functions, or a lambda. Two callbacks are equal
// if they name the same object and function; a lambda equals only its own copies. A callback holds its
// object, so a callback that is passed as an argument can always run; an event holds its subscribers' objects
// weakly. An empty callback is false, and calling it throws MissingReferenceError.
template <class Signature>
class Callback;

template <class Result, class... Arguments>
class Callback<Result(Arguments...)> {
public:
    Callback() = default;

    Callback(std::nullptr_t) {}

    // Calls a member function of the object.
    template <class T, class C, class R, class... A>
        requires std::is_base_of_v<C, T>
    Callback(T* object, R (C::*method)(A...))
        : _owner(Hold(object))
        , _target(Detail::Target<Result(Arguments...)>::OfMethod(static_cast<C*>(object), method)) {}

    template <class T, class C, class R, class... A>
        requires std::is_base_of_v<C, T>
    Callback(T* object, R (C::*method)(A...) const)
        : _owner(Hold(object))
        , _target(Detail::Target<Result(Arguments...)>::OfMethod(static_cast<const C*>(object), method)) {}

    // Calls a lambda or function that has no owner.
    template <class F>
        requires(!std::is_same_v<std::remove_cvref_t<F>, Callback> &&
                 std::is_invocable_r_v<Result, std::decay_t<F>&, Arguments...>)
    Callback(F&& function)
        : _target(
              Detail::Target<Result(Arguments...)>::OfFunction(std::decay_t<F>(std::forward<F>(function)))) {}

    // Calls a lambda that an object owns: an event skips it once the object is destroyed.
    template <class T, class F>
        requires(!std::is_member_function_pointer_v<F> && std::is_invocable_r_v<Result, F&, Arguments...>)
    Callback(T* owner, F function)
        : _owner(Hold(owner))
        , _target(Detail::Target<Result(Arguments...)>::OfFunction(std::move(function))) {}

    explicit operator bool() const { return _target.Invoke != nullptr; }

    Result operator()(Arguments... arguments) const {
        if (!_target.Invoke)
            Detail::ThrowMissingReference();
        // The called function may destroy this callback.
        const Callback self = *this;
        return self._target.Invoke(self._target, std::forward<Arguments>(arguments)...);
    }

    // The object that the callback holds, or none.
    const Ref<Counted>& Owner() const { return _owner; }

    const Detail::Target<Result(Arguments...)>& TargetOf() const { return _target; }

    friend bool operator==(const Callback& a, const Callback& b) { return a._target == b._target; }

private:
    template <class T>
    static Ref<Counted> Hold(T* object) {
        Lifetime* lifetime = Detail::LifetimeOf(object);
        if (!lifetime)
            throw ArgumentNullError("object");
        return Ref<Counted>(lifetime->Object);
    }

    Ref<Counted> _owner;
    Detail::Target<Result(Arguments...)> _target;
};

}

template <class Signature>
struct std::hash<Engine::Callback<Signature>> {
    std::size_t operator()(const Engine::Callback<Signature>& callback) const {
        const auto& target = callback.TargetOf();
        std::size_t method = 0;
        std::memcpy(&method, target.Method.data(), sizeof method);
        return std::hash<const void*>()(target.Object) ^ std::hash<std::shared_ptr<void>>()(target.Function) ^
               (method * 31);
    }
};
