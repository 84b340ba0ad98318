#pragma once

#include "assets/Petitioner.h"
#include "assets/requests/AAddressableRequest.h"
#include "assets/rules/ILoadLimitRule.h"

#include <deque>
#include <unordered_map>
#include <unordered_set>

namespace Quenlow::AddressableExtras {

// Everything that the game loads while it runs waits here for its turn: requests start in the order in which
// they came, and only so many run at once as the limit rule allows. AddressableExtensions has the usual
// requests. Main thread only.
class AddressableLoadQueue final : public Engine::Counted {
public:
    explicit AddressableLoadQueue(Engine::Ref<ILoadLimitRule> limitRule);

    // Ends as the request does, but not before the next pump after its start. Enqueueing a request again
    // while it runs gives a second task for the same outcome.
    template <class T>
    Engine::Task<T> Enqueue(
        const Petitioner& petitioner, Engine::Ref<Requests::AAddressableRequest<T>> request) {
        return Convert<T>(Outcome(petitioner, std::move(request)));
    }

    // One pump: settles what has ended, whose callers continue inside this call, and starts what there is
    // room for. Says whether there is work left.
    bool Update();

    // Withdraws all requests of a petitioner that goes away. Coroutines that wait for them are never resumed.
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

    Engine::Task<std::any> Outcome(const Petitioner& petitioner, Request request);
    void Settle(const Request& request);

    std::deque<Request> _pending;
    std::vector<Request> _ongoing;
    std::unordered_map<Petitioner, std::unordered_set<Request>> _requestsByPetitioner;
    std::unordered_map<Request, Completion> _completions;
    const Engine::Ref<ILoadLimitRule> _limitRule;
};

}
