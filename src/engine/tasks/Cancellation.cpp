/*
 * Carries a cancellation from a source to the callbacks registered on its token. Source and tokens
 * share one state, whose flag changes once, under the lock; registrations refer to it weakly and
 * unsubscribe when destroyed. Callbacks run outside the lock, so they may query the same token.
 */
#include "engine/tasks/Cancellation.h"

#include "engine/core/Log.h"

namespace Engine {

void Detail::CancellationState::Cancel() {
    {
        const std::lock_guard lock(Lock);
        if (std::exchange(IsCancelled, true))
            return;
    }
    // No callback can be registered any more, so the list is complete.
    SharedEvent<void()> cancelled = Cancelled;
    Cancelled.Clear();
    cancelled.ForEach([](auto&& call) { Log::Guard(call); });
}

CancellationRegistration& CancellationRegistration::operator=(CancellationRegistration&& other) noexcept {
    // The swap hands the old registration to the other object, so it lasts until that one is
    // destroyed.
    std::swap(_state, other._state);
    std::swap(_callback, other._callback);
    return *this;
}

CancellationRegistration::~CancellationRegistration() {
    if (const auto state = _state.lock())
        state->Cancelled.Unsubscribe(_callback);
}

bool CancellationToken::IsCancelled() const {
    if (!_state)
        return false;
    const std::lock_guard lock(_state->Lock);
    return _state->IsCancelled;
}

void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled())
        throw CancelledError();
}

CancellationRegistration CancellationToken::Register(Callback<void()> callback) const {
    CancellationRegistration registration;
    if (!_state)
        return registration;
    {
        // Testing the flag and subscribing under one lock leaves no gap in which Cancel could miss
        // the callback.
        const std::lock_guard lock(_state->Lock);
        if (!_state->IsCancelled) {
            registration._callback = _state->Cancelled.Subscribe(callback);
            registration._state = _state;
            return registration;
        }
    }
    callback();
    return registration;
}

CancellationSource::CancellationSource() {
    _token._state = std::make_shared<Detail::CancellationState>();
}

CancellationSource::CancellationSource(const std::vector<CancellationToken>& parents)
    : CancellationSource() {
    // Copies of the source share these links. Once the last copy is gone, its tokens no longer
    // follow the parents.
    _links = std::make_shared<std::vector<CancellationRegistration>>();
    for (const CancellationToken& parent : parents) {
        _links->push_back(parent.Register([weak = std::weak_ptr(_token._state)] {
            if (const auto state = weak.lock())
                state->Cancel();
        }));
    }
}

}
