#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Forwards an event to its subscribers only while a condition holds; other calls are dropped. Subscribers
// here and those of the event itself are called in one common order.
template <class TBaseData>
class ActionSemaphore {
public:
    using Action = Engine::Callback<void(const TBaseData&)>;

    explicit ActionSemaphore(std::function<bool()> semaphore)
        : _semaphore(std::move(semaphore)) {}

    ActionSemaphore(const ActionSemaphore&) = delete;
    ActionSemaphore& operator=(const ActionSemaphore&) = delete;
    virtual ~ActionSemaphore() = default;

    // Adds a subscriber. If it is already subscribed, it moves to the end.
    void Subscribe(const Action& subscriber) {
        Unsubscribe(subscriber);
        Engine::Event<void(const TBaseData&)> single;
        single.Subscribe(subscriber);
        const Action wrapper = [semaphore = _semaphore, single](const TBaseData& data) {
            if (semaphore())
                single.Raise(data);
        };
        _actionHolder.push_back({std::move(single), wrapper});
        AddToEvent(wrapper);
    }

    void Unsubscribe(const Action& subscriber) {
        std::erase_if(_actionHolder, [&](Subscription& subscription) {
            subscription.Subscriber.Unsubscribe(subscriber);
            // The event is empty if the subscriber was removed now, or if its object has been destroyed.
            if (!subscription.Subscriber.IsEmpty())
                return false;
            RemoveFromEvent(subscription.Wrapper);
            return true;
        });
    }

protected:
    virtual void AddToEvent(const Action& action) = 0;
    virtual void RemoveFromEvent(const Action& action) = 0;

private:
    struct Subscription {
        // An event with this single subscriber, because events hold objects weakly.
        Engine::Event<void(const TBaseData&)> Subscriber;
        Action Wrapper;
    };

    std::vector<Subscription> _actionHolder;
    std::function<bool()> _semaphore;
};

// An object with an event of bool that a BoolActionSemaphore can control.
class ISemaphoreReceiver {
public:
    virtual ~ISemaphoreReceiver() = default;
    virtual Engine::EventPort<void(const bool&)>& ActionHolder() = 0;
};

// Controls the event of a receiver. The receiver must outlive it.
class BoolActionSemaphore final : public ActionSemaphore<bool> {
public:
    BoolActionSemaphore(std::function<bool()> semaphore, ISemaphoreReceiver& actionCall)
        : ActionSemaphore(std::move(semaphore))
        , _actionCall(actionCall) {}

protected:
    void AddToEvent(const Action& action) override { _actionCall.ActionHolder().Subscribe(action); }

    void RemoveFromEvent(const Action& action) override { _actionCall.ActionHolder().Unsubscribe(action); }

private:
    ISemaphoreReceiver& _actionCall;
};

}
