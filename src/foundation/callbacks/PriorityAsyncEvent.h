#pragma once

#include "engine/core/Log.h"
#include "engine/tasks/Task.h"

#include <map>

namespace Quenlow::Zimbary::Gameplay::Utils {

// The interface of a PriorityAsyncEvent for subscribers.
template <class T>
class IPriorityAsyncCallback {
public:
    using Handler = Engine::Callback<Engine::Task<>(T)>;

    virtual ~IPriorityAsyncCallback() = default;

    // Adds a handler. If it is already subscribed, only its priority changes.
    virtual void Add(int priority, Handler handler) = 0;
    virtual void Remove(const Handler& handler) = 0;
};

// The interface of a PriorityAsyncEvent for the code that raises it.
template <class T>
class IPriorityAsyncInvocable {
public:
    virtual ~IPriorityAsyncInvocable() = default;

    virtual Engine::Task<> Invoke(T value) = 0;
};

// An event with asynchronous handlers. They run one after another, the lowest priority first; each starts
// when the task of the previous one has ended. A handler is removed when its object is destroyed.
template <class T>
class PriorityAsyncEvent final : public IPriorityAsyncCallback<T>, public IPriorityAsyncInvocable<T> {
public:
    using Handler = typename IPriorityAsyncCallback<T>::Handler;

    void Add(int priority, Handler handler) override {
        Remove(handler);
        _callbacks.emplace(priority, HandlerEvent())->second.Subscribe(std::move(handler));
    }

    void Remove(const Handler& handler) override {
        for (auto entry = _callbacks.begin(); entry != _callbacks.end();) {
            entry->second.Unsubscribe(handler);
            entry = entry->second.IsEmpty() ? _callbacks.erase(entry) : std::next(entry);
        }
    }

    // Runs the present handlers. A handler's failure is logged, and the next handler runs; the returned task
    // never fails.
    Engine::Task<> Invoke(T value) override { return Run(_callbacks, std::move(value)); }

private:
    // Each handler has its own event, which holds the handler's object weakly.
    using HandlerEvent = Engine::Event<Engine::Task<>(T)>;
    using Callbacks = std::multimap<int, HandlerEvent>;

    static Engine::Task<> Run(Callbacks callbacks, T value) {
        for (const auto& [priority, handler] : callbacks) {
            try {
                for (const Engine::Task<>& task : handler.Raise(value))
                    co_await task;
            } catch (...) {
                Engine::Log::Exception(std::current_exception());
            }
        }
    }

    Callbacks _callbacks;
};

}
