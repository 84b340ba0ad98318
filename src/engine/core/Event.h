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

// The list of handlers behind both kinds of event. Raising walks the list as it stood when the raise began; a
// change made meanwhile copies the list first, so a raise itself allocates nothing.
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

    std::shared_ptr<List> Snapshot() const {
        const std::lock_guard lock(_lock);
        return _list;
    }

    List& OwnList() {
        // With several threads, a use count of 1 does not prove that no other thread still reads the list.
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

// The subscribers at the moment of the copy, without those whose object has gone since.
template <class Result, class... Arguments, class Lock>
class Subscribers<Result(Arguments...), Lock>::Frozen {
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

template <class Signature, class Lock>
class BasicEventPort;

template <class Result, class... Arguments, class Lock>
class BasicEventPort<Result(Arguments...), Lock> {
public:
    using Handler = Callback<Result(Arguments...)>;

    // Adds a handler after the others; the same handler may be added more than once. Takes the arguments of a
    // Callback constructor. Returns the handler, so that it can be unsubscribed later.
    template <class... From>
        requires std::is_constructible_v<Handler, From...>
    Handler Subscribe(From&&... from) {
        Handler handler(std::forward<From>(from)...);
        _subscribers.Add(handler);
        return handler;
    }

    // Removes the latest subscription of this handler; does nothing if there is none.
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
    // Calls the handlers in order of subscription. Changes of the subscriptions during the raise count only
    // from the next one on. Handlers whose object has gone are skipped. An exception of a handler ends the
    // raise and reaches the caller. Returns the handlers' results, if they have any.
    auto Raise(Arguments... arguments) const {
        if constexpr (std::is_void_v<Result>) {
            this->_subscribers.ForEach([&](auto&& call) { call(arguments...); });
        } else {
            std::vector<Result> results;
            this->_subscribers.ForEach([&](auto&& call) { results.push_back(call(arguments...)); });
            return results;
        }
    }

    // Calls visit(call) for each handler in order; call(arguments...) calls it. This is for callers that do
    // something between the handlers, or that go on after one has failed.
    template <class Visit>
    void ForEach(Visit visit) const {
        this->_subscribers.ForEach(std::move(visit));
    }

    using Frozen = typename Subscribers<Result(Arguments...), Lock>::Frozen;

    // A copy of the list of handlers, for callers that call them so often that checking for new ones would
    // cost too much.
    Frozen Freeze() const { return this->_subscribers.Freeze(); }

    bool IsEmpty() const { return this->_subscribers.IsEmpty(); }

    void Clear() { this->_subscribers.Clear(); }
};

}

// The part of an event that its users see: they may subscribe, but not raise it. A subscription ends when the
// handler's object is destroyed. Main thread only.
template <class Signature>
using EventPort = Detail::BasicEventPort<Signature, Detail::NoLock>;

// An event as its owner holds it: the owner can also raise it. Copying it copies the subscriptions.
template <class Signature>
using Event = Detail::BasicEvent<Signature, Detail::NoLock>;

// An event that any thread may raise or subscribe to. No lock is held while handlers run, and each call holds
// the handler's object until it returns.
template <class Signature>
using SharedEventPort = Detail::BasicEventPort<Signature, std::mutex>;

template <class Signature>
using SharedEvent = Detail::BasicEvent<Signature, std::mutex>;

}
