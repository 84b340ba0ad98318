#pragma once

#include "assets/Petitioner.h"
#include "assets/requests/AAddressableRequest.h"
#include "assets/rules/ILoadLimitRule.h"

#include <deque>
#include <unordered_map>
#include <unordered_set>

namespace Quenlow::AddressableExtras {

// The queue of everything that the game loads while it runs. Requests start in the order in which they were
// enqueued; the limit rule says how many may run at once. AddressableExtensions has the usual requests. Main
// thread only.
class AddressableLoadQueue final : public Engine::Counted {
public:
    explicit AddressableLoadQueue(Engine::Ref<ILoadLimitRule> limitRule);

    // The task completes with the outcome of the request, in an update after the one that starts it.
    // Enqueueing a request again before it has completed returns a second task for the same outcome.
    template <class T>
    Engine::Task<T> Enqueue(
        const Petitioner& petitioner, Engine::Ref<Requests::AAddressableRequest<T>> request) {
        return Convert<T>(EnqueueErased(petitioner, std::move(request)));
    }

    // Completes the tasks of finished requests, whose callers continue inside this call, and starts as many
    // pending requests as the limit allows. Returns whether requests are left.
    bool Update();

    // Aborts all requests of a petitioner. Coroutines that wait for them are never resumed.
    void Remove(const Petitioner& petitioner);

private:
    using Request = Engine::Ref<Requests::IErasedRequest>;

    struct Completion {
        Engine::TaskSource<std::any> Source;
        Petitioner RequestedBy;
    };

    template <class T>
    static Engine::Task<T> Convert(Engine::Task<std::any> outcome) {
        std::any result = co_await outcome;
        if (T* typed = std::any_cast<T>(&result))
            co_return std::move(*typed);
        co_return T();
    }

    Engine::Task<std::any> EnqueueErased(const Petitioner& petitioner, Request request);
    void Complete(const Request& request);

    std::deque<Request> _pending;
    std::vector<Request> _ongoing;
    std::unordered_map<Petitioner, std::unordered_set<Request>> _requestsByPetitioner;
    std::unordered_map<Request, Completion> _completions;
    const Engine::Ref<ILoadLimitRule> _limitRule;
};

}
