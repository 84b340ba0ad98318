#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Lets the calls of an event through only while a condition holds; a call that comes at another time is lost.
// A subscriber here is called in turn with the event's own subscribers.
template <class TBaseData>
class ActionSemaphore {
public:
    using Action = Engine::Callback<void(const TBaseData&)>;

    explicit ActionSemaphore(std::function<bool()> semaphore)
        : _semaphore(std::move(semaphore)) {}

    ActionSemaphore(const ActionSemaphore&) = delete;
    ActionSemaphore& operator=(const ActionSemaphore&) = delete;
    virtual ~ActionSemaphore() = default;

    // Adds a subscriber; one that is there already moves to the end.
    void Subscribe(const Action& subscriber) {
        Unsubscribe(subscriber);
        Engine::Event<void(const TBaseData&)> alone;
        alone.Subscribe(subscriber);
        const Action wrapper = [semaphore = _semaphore, alone](const TBaseData& data) {
            if (semaphore())
                alone.Raise(data);
        };
        _actionHolder.push_back({std::move(alone), wrapper});
        AddToEvent(wrapper);
    }

    void Unsubscribe(const Action& subscriber) {
        std::erase_if(_actionHolder, [&](Gated& gated) {
            gated.Subscriber.Unsubscribe(subscriber);
            // The event is empty now, or has been since its subscriber's object was destroyed.
            if (!gated.Subscriber.IsEmpty())
                return false;
            RemoveFromEvent(gated.Wrapper);
            return true;
        });
    }

protected:
    virtual void AddToEvent(const Action& action) = 0;
    virtual void RemoveFromEvent(const Action& action) = 0;

private:
    struct Gated {
        // An event with this one subscriber: it does not hold his object.
        Engine::Event<void(const TBaseData&)> Subscriber;
        Action Wrapper;
    };

    std::vector<Gated> _actionHolder;
    std::function<bool()> _semaphore;
};

// An object with an event of bool that is to be gated.
class ISemaphoreReceiver {
public:
    virtual ~ISemaphoreReceiver() = default;
    virtual Engine::EventPort<void(const bool&)>& ActionHolder() = 0;
};

// Gates the event of a receiver, which lives at least as long.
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
