#pragma once

#include "engine/core/Log.h"
#include "engine/tasks/Task.h"

#include <map>

namespace Quenlow::Zimbary::Gameplay::Utils {

// What subscribers see of a PriorityAsyncEvent.
template <class T>
class IPriorityAsyncCallback {
public:
    using Handler = Engine::Callback<Engine::Task<>(T)>;

    virtual ~IPriorityAsyncCallback() = default;

    // Adds a handler; one that is there already gets the new priority instead.
    virtual void Add(int priority, Handler handler) = 0;
    virtual void Remove(const Handler& handler) = 0;
};

// What the code that raises the event sees.
template <class T>
class IPriorityAsyncInvocable {
public:
    virtual ~IPriorityAsyncInvocable() = default;

    virtual Engine::Task<> Invoke(T value) = 0;
};

// An event whose handlers take their time: they run one after another, the lowest priority first, and each
// begins when the task of the one before has ended. Like any event's, they go with their objects.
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

    // Runs the handlers that are there now. A failure of one is logged, and the next one follows; the task
    // itself never fails.
    Engine::Task<> Invoke(T value) override { return Run(_callbacks, std::move(value)); }

private:
    // An event of its own for each handler.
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
