/*
 * Holds requests from enqueueing until their outcome is delivered. EnqueueErased records each one
 * under its petitioner, in the pending list and with a completion. Update moves it to the ongoing
 * list and runs it, and a later Update hands it to Complete, which forgets it and settles its
 * task. Remove instead drops everything that belongs to one petitioner, without settling the
 * tasks.
 */
#include "assets/AddressableLoadQueue.h"

#include <ranges>

namespace Quenlow::AddressableExtras {

using Requests::RequestStatus;

AddressableLoadQueue::AddressableLoadQueue(Engine::Ref<ILoadLimitRule> limitRule)
    : _limitRule(std::move(limitRule)) {
    if (!_limitRule)
        throw Engine::ArgumentNullError("limitRule");
}

Engine::Task<std::any> AddressableLoadQueue::EnqueueErased(const Petitioner& petitioner, Request request) {
    const auto known = _completions.find(request);
    // A request that is already queued keeps its first petitioner, so only Remove for that one
    // aborts it.
    if (known != _completions.end())
        return known->second.Source.Task();
    // A status means that the request was started or aborted before, and it can be used only once.
    if (request->Status())
        throw Engine::InvalidOperationError("Attempted to reuse a request owned by another queue");
    _requestsByPetitioner[petitioner].insert(request);
    _pending.push_back(request);
    return _completions.emplace(std::move(request), Completion{{}, petitioner}).first->second.Source.Task();
}

bool AddressableLoadQueue::Update() {
    int limit = _limitRule->MaxConcurrentOperations();
    // Callers that continue inside Complete may enqueue and remove requests, so this walks a copy.
    const std::vector<Request> ongoing = _ongoing;
    for (const Request& request : ongoing | std::views::reverse) {
        if (!_completions.contains(request))
            continue;
        // Running requests use up the limit, which can go below zero if the rule has lowered it:
        // with 3 running and a limit of 2 it ends at -1, and nothing new starts.
        if (request->Status() == RequestStatus::Pending && !request->CancellationToken().IsCancelled())
            --limit;
        else
            Complete(request);
    }
    for (; limit > 0 && !_pending.empty(); --limit) {
        const Request next = std::move(_pending.front());
        _pending.pop_front();
        _ongoing.push_back(next);
        next->Run();
    }
    return !_pending.empty() || !_ongoing.empty();
}

void AddressableLoadQueue::Complete(const Request& request) {
    const std::optional<RequestStatus> status = request->Status();
    if (!status || *status > RequestStatus::Canceled)
        throw Engine::ArgumentOutOfRangeError("Status");
    // The request leaves all records before its task is settled, because callers resume inside the
    // calls below and may use the queue. The parameter must not refer to an element of _ongoing,
    // which is erased here; Update passes one from its copy.
    std::erase(_ongoing, request);
    const Completion completion = std::move(_completions.extract(request).mapped());
    const auto siblings = _requestsByPetitioner.find(completion.RequestedBy);
    siblings->second.erase(request);
    if (siblings->second.empty())
        _requestsByPetitioner.erase(siblings);

    if (request->CancellationToken().IsCancelled()) {
        // No caller receives the content, so it is released, even if it is still being loaded.
        request->Abort();
        completion.Source.TrySetCancelled();
    } else if (status == RequestStatus::Succeeded) {
        completion.Source.TrySetResult(request->Result());
    } else if (status == RequestStatus::Faulted) {
        completion.Source.TrySetFailure(request->Exception());
    } else {
        completion.Source.TrySetCancelled();
    }
}

void AddressableLoadQueue::Remove(const Petitioner& petitioner) {
    const auto removed = _requestsByPetitioner.extract(petitioner);
    if (!removed)
        return;
    const auto isRemoved = [&](const Request& request) { return removed.mapped().contains(request); };
    std::erase_if(_ongoing, isRemoved);
    std::erase_if(_pending, isRemoved);
    for (const Request& request : removed.mapped()) {
        request->Abort();
        _completions.extract(request);
    }
}

}
