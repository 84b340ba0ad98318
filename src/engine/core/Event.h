#pragma once

#include "engine/core/Callback.h"

#include <mutex>
#include <type_traits>
#include <vector>

namespace Engine {

namespace Detail {

struct NoLock {
    void lock() {}

    void unlock() {}
};

// The list behind both kinds of event. Raising walks the list as it stood when the raise began; a change made
// meanwhile copies the list first, so a raise itself allocates nothing.
template <class Signature, class Lock>
class Subscribers;

template <class Result, class... Arguments, class Lock>
class Subscribers<Result(Arguments...), Lock> {
public:
    using Handler = Callback<Result(Arguments...)>;

    Subscribers() = default;

    Subscribers(const Subscribers& other)
        : _list(other.Snapshot()) {}

    Subscribers& operator=(const Subscribers& other) {
        auto list = other.Snapshot();
        const std::lock_guard lock(_lock);
        _list.swap(list);
        return *this;
    }

    ~Subscribers() { Clear(); }

    void Add(const Handler& handler) {
        if (!handler)
            return;
        // The destructors of a lambda's captures may unsubscribe from this same event, so removed handlers
        // are destroyed last, without the lock.
        List gone;
        const std::lock_guard lock(_lock);
        List& list = OwnList();
        std::erase_if(list, [&gone](const Subscriber& subscriber) {
            const bool hasGone = subscriber.HasGone();
            if (hasGone)
                gone.push_back(subscriber);
            return hasGone;
        });
        list.push_back({handler.Owner(), static_cast<bool>(handler.Owner()), handler.TargetOf()});
    }

    void RemoveLatest(const Handler& handler) {
        const std::lock_guard lock(_lock);
        if (!_list)
            return;
        for (std::size_t i = _list->size(); i-- > 0;) {
            if ((*_list)[i].Target == handler.TargetOf()) {
                List& list = OwnList();
                list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
                return;
            }
        }
    }

    void Clear() {
        std::shared_ptr<List> old;
        const std::lock_guard lock(_lock);
        _list.swap(old);
    }

    bool IsEmpty() const {
        const auto list = Snapshot();
        return !list || std::ranges::all_of(*list, &Subscriber::HasGone);
    }

    class Frozen;

    Frozen Freeze() const { return Frozen(Snapshot()); }

    template <class Visit>
    void ForEach(Visit visit) const {
        Freeze().ForEach(std::move(visit));
    }

private:
    struct Subscriber {
        Handle<Counted> Owner;
        bool IsOwned;
        Detail::Target<Result(Arguments...)> Target;

        bool HasGone() const { return IsOwned && !Owner; }
    };

    using List = std::vector<Subscriber>;

public:
    // The subscribers as they stood at a moment, though without those who have gone since.
    class Frozen {
    public:
        Frozen() = default;

        // Calls visit(call) for each in order; call(arguments...) calls it.
        template <class Visit>
        void ForEach(Visit visit) const {
            if (!_list)
                return;
            for (const Subscriber& subscriber : *_list) {
                const Ref<Counted> owner = subscriber.Owner.Hold();
                if (subscriber.IsOwned && !owner)
                    continue;
                visit([&subscriber](Arguments... arguments) -> Result {
                    return subscriber.Target.Invoke(subscriber.Target, std::forward<Arguments>(arguments)...);
                });
            }
        }

    private:
        friend class Subscribers;

        explicit Frozen(std::shared_ptr<const List> list)
            : _list(std::move(list)) {}

        std::shared_ptr<const List> _list;
    };

private:
    std::shared_ptr<List> Snapshot() const {
        const std::lock_guard lock(_lock);
        return _list;
    }

    List& OwnList() {
        // With several threads, a use count of 1 does not prove that nobody else still reads the list.
        constexpr bool isShared = !std::is_same_v<Lock, NoLock>;
        if (!_list)
            _list = std::make_shared<List>();
        else if (isShared || _list.use_count() > 1)
            _list = std::make_shared<List>(*_list);
        return *_list;
    }

    [[no_unique_address]] mutable Lock _lock;
    std::shared_ptr<List> _list;
};

template <class Signature, class Lock>
class BasicEventPort;

template <class Result, class... Arguments, class Lock>
class BasicEventPort<Result(Arguments...), Lock> {
public:
    using Handler = Callback<Result(Arguments...)>;

    // Adds a handler after the others; the same one may be added more than once. Gives it back, so that a
    // handler can take itself out. Takes whatever a Callback is made from.
    template <class... From>
        requires std::is_constructible_v<Handler, From...>
    Handler Subscribe(From&&... from) {
        Handler handler(std::forward<From>(from)...);
        _subscribers.Add(handler);
        return handler;
    }

    // Takes out the latest subscription of this handler; does nothing if there is none.
    template <class... From>
        requires std::is_constructible_v<Handler, From...>
    void Unsubscribe(From&&... from) {
        _subscribers.RemoveLatest(Handler(std::forward<From>(from)...));
    }

protected:
    Subscribers<Result(Arguments...), Lock> _subscribers;
};

template <class Signature, class Lock>
class BasicEvent;

template <class Result, class... Arguments, class Lock>
class BasicEvent<Result(Arguments...), Lock> : public BasicEventPort<Result(Arguments...), Lock> {
public:
    // Calls the handlers in order of subscription, as they stand now; those whose object has gone are
    // skipped. A failure leaves the raise and reaches the caller. Gives the handlers' results, if they have
    // any.
    auto Raise(Arguments... arguments) const {
        if constexpr (std::is_void_v<Result>) {
            this->_subscribers.ForEach([&](auto&& call) { call(arguments...); });
        } else {
            std::vector<Result> results;
            this->_subscribers.ForEach([&](auto&& call) { results.push_back(call(arguments...)); });
            return results;
        }
    }

    // Calls visit(call) for each handler in order; call(arguments...) calls it. For callers that do something
    // between the handlers, or go on after one has failed.
    template <class Visit>
    void ForEach(Visit visit) const {
        this->_subscribers.ForEach(std::move(visit));
    }

    using Frozen = typename Subscribers<Result(Arguments...), Lock>::Frozen;

    // The handlers as they are now, for callers that call them so often that checking for new ones would cost
    // too much.
    Frozen Freeze() const { return this->_subscribers.Freeze(); }

    bool IsEmpty() const { return this->_subscribers.IsEmpty(); }

    void Clear() { this->_subscribers.Clear(); }
};

}

// What users of an event see: they may subscribe, but not raise. A subscription ends with its subscriber.
// Main thread only.
template <class Signature>
using EventPort = Detail::BasicEventPort<Signature, Detail::NoLock>;

// What an event's owner has: a port that can be raised. Copying it copies the subscribers.
template <class Signature>
using Event = Detail::BasicEvent<Signature, Detail::NoLock>;

// The same for events that any thread may raise or subscribe to. No lock is held while handlers run, and each
// call holds its subscriber until it returns.
template <class Signature>
using SharedEventPort = Detail::BasicEventPort<Signature, std::mutex>;

template <class Signature>
using SharedEvent = Detail::BasicEvent<Signature, std::mutex>;

}
