#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Task.h"

#include <type_traits>
#include <vector>

namespace Vostra::VXCore::Utils::Extensions {

namespace Detail {

// The result of firing an event without subscribers: an empty value, or a task that has ended with one.
template <class Result>
Result NoAnswer() {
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
    return callback ? callback(std::forward<Arguments>(arguments)...) : Detail::NoAnswer<Result>();
}

// Calls the event's subscribers in order and gives the answer of the last one.
template <class Result, class... Arguments>
Result Fire(const Engine::Event<Result(Arguments...)>& event, std::type_identity_t<Arguments>... arguments) {
    if constexpr (std::is_void_v<Result>) {
        event.Raise(std::forward<Arguments>(arguments)...);
    } else {
        std::vector<Result> answers = event.Raise(std::forward<Arguments>(arguments)...);
        return answers.empty() ? Detail::NoAnswer<Result>() : std::move(answers.back());
    }
}

}

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

// The event's subscribers as they are now, to be called later: each walk(visit) hands
// visit(invoker(subscriber)) over for each of them in order, where subscriber(arguments...) calls it.
template <class Signature, class Invoker>
auto InvokeAll(const Engine::Event<Signature>& event, Invoker invoker) {
    return [event, invoker = std::move(invoker)](
               auto&& visit) { event.ForEach([&](auto&& subscriber) { visit(invoker(subscriber)); }); };
}

// Starts a task for each of the event's subscribers: invoker(subscriber). Ends when all have ended.
template <class Signature, class Invoker>
Engine::Task<> InvokeAsync(const Engine::Event<Signature>& event, const Invoker& invoker) {
    std::vector<Engine::Task<>> tasks;
    event.ForEach([&](auto&& subscriber) { tasks.push_back(invoker(subscriber)); });
    return Engine::AllOf(std::move(tasks));
}

}
