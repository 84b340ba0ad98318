#pragma once

#include "engine/core/Counted.h"

#include <coroutine>
#include <string_view>

namespace Engine::Detail {

// Base of every coroutine's promise: lists the frame for as long as it exists and holds the object whose
// member function it runs. Frames start, resume and end on the main thread only.
class Frame {
public:
    Frame(const Frame&) = delete;
    Frame& operator=(const Frame&) = delete;

protected:
    Frame();
    explicit Frame(const Counted& object);
    ~Frame();

    // To be called by the derived promise's constructor.
    void SetHandle(std::coroutine_handle<> handle) { _handle = handle; }

private:
    friend void DestroyFramesHolding(const Counted&);
    friend void DestroyAllFrames();

    void Link();

    std::coroutine_handle<> _handle;
    Lifetime* _object = nullptr;
    Frame* _previous = nullptr;
    Frame* _next = nullptr;
};

// Destroys the frames that run member functions of this object. Its destructor calls this.
void DestroyFramesHolding(const Counted& object);

// Destroys all frames that are left, when the engine ends.
void DestroyAllFrames();

// Checks the parameters of a coroutine. References would dangle after its first wait, so all parameters are
// values; only the first may refer to a counted object, which the frame then holds. This refuses member
// coroutines of classes that are not counted, and lambdas, whose captures die before the first resumption.
// (Inside a lambda its own type is incomplete, so lambdas without captures cannot be told from the others.)
template <class T>
concept IsHeldByFrame = std::is_lvalue_reference_v<T> && requires { sizeof(std::remove_cvref_t<T>); } &&
                        std::is_base_of_v<Counted, std::remove_cvref_t<T>>;

template <class... Parameters>
inline constexpr bool AreCoroutineParameters = true;

template <class First, class... Rest>
inline constexpr bool AreCoroutineParameters<First, Rest...> =
    (!std::is_reference_v<First> || IsHeldByFrame<First>) && (!std::is_reference_v<Rest> && ...);

template <class Promise, class... Parameters>
struct CheckedPromise {
    static_assert(AreCoroutineParameters<Parameters...>,
        "A coroutine takes values, and is a free function or a member of a counted class, never a lambda.");
    using promise_type = Promise;
};

}
