#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Task.h"

#include <type_traits>
#include <vector>

namespace Vostra::VXCore::Utils::Extensions {

namespace Detail {

// The result of firing an empty callback or event: an empty value, or a completed task with one.
template <class Result>
Result EmptyResult() {
    if constexpr (std::is_void_v<Result>)
        return;
    else if constexpr (std::is_same_v<Result, Engine::Task<>>)
        return Engine::CompletedTask();
    else if constexpr (requires { typename Result::Result; })
        return Engine::CompletedTask(typename Result::Result());
    else
        return Result();
}

}

// Calls the callback unless it is empty.
template <class Result, class... Arguments>
Result Fire(
    const Engine::Callback<Result(Arguments...)>& callback, std::type_identity_t<Arguments>... arguments) {
    return callback ? callback(std::forward<Arguments>(arguments)...) : Detail::EmptyResult<Result>();
}

// Calls the event's subscribers in order and returns the last result.
template <class Result, class... Arguments>
Result Fire(const Engine::Event<Result(Arguments...)>& event, std::type_identity_t<Arguments>... arguments) {
    if constexpr (std::is_void_v<Result>) {
        event.Raise(std::forward<Arguments>(arguments)...);
    } else {
        std::vector<Result> results = event.Raise(std::forward<Arguments>(arguments)...);
        return results.empty() ? Detail::EmptyResult<Result>() : std::move(results.back());
    }
}

}

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

// Captures the present subscribers of an event to call them later. The returned function walk(visit) calls
// visit(invoker(subscriber)) for each subscriber in order; subscriber(arguments...) calls the subscriber.
template <class Signature, class Invoker>
auto InvokeAll(const Engine::Event<Signature>& event, Invoker invoker) {
    return [event, invoker = std::move(invoker)](
               auto&& visit) { event.ForEach([&](auto&& subscriber) { visit(invoker(subscriber)); }); };
}

// Starts the task invoker(subscriber) for each subscriber of the event. The returned task ends when all have
// ended.
template <class Signature, class Invoker>
Engine::Task<> InvokeAsync(const Engine::Event<Signature>& event, const Invoker& invoker) {
    std::vector<Engine::Task<>> tasks;
    event.ForEach([&](auto&& subscriber) { tasks.push_back(invoker(subscriber)); });
    return Engine::AllOf(std::move(tasks));
}

}
