#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Task.h"

namespace Engine {

namespace Detail {

struct CancellationState {
    std::mutex Lock;
    bool IsCancelled = false;
    SharedEvent<void()> Cancelled;

    void Cancel();
};

}

// A callback that runs when a token is cancelled, for as long as this exists.
class [[nodiscard]] CancellationRegistration {
public:
    CancellationRegistration() = default;
    CancellationRegistration(CancellationRegistration&&) noexcept = default;
    CancellationRegistration& operator=(CancellationRegistration&& other) noexcept;
    ~CancellationRegistration();

private:
    friend class CancellationToken;

    std::weak_ptr<Detail::CancellationState> _state;
    Callback<void()> _callback;
};

// Tells a piece of work whether it has been cancelled. A default token is never cancelled. Safe on any
// thread.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const;

    bool CanBeCancelled() const { return _state != nullptr; }

    // Raises CancelledError if the token is cancelled.
    void ThrowIfCancelled() const;

    // Runs the callback when the token is cancelled, on the cancelling thread; at once if it already is.
    CancellationRegistration Register(Callback<void()> callback) const;

    friend bool operator==(const CancellationToken&, const CancellationToken&) = default;

private:
    friend class CancellationSource;

    std::shared_ptr<Detail::CancellationState> _state;
};

// Cancels its token. Copies cancel the same token; destroying them cancels nothing.
class CancellationSource {
public:
    CancellationSource();

    // Makes a source that is also cancelled when any of these tokens is.
    explicit CancellationSource(const std::vector<CancellationToken>& parents);

    const CancellationToken& Token() const { return _token; }

    bool IsCancelled() const { return _token.IsCancelled(); }

    // Runs the registered callbacks; later calls do nothing. If a callback fails, that is logged and the
    // others still run.
    void Cancel() const { _token._state->Cancel(); }

private:
    CancellationToken _token;
    std::shared_ptr<std::vector<CancellationRegistration>> _links;
};

// A task that ends as the given task does, or as cancelled once the token is cancelled. The work behind the
// given task then goes on.
template <class T>
Task<T> AttachToken(Task<T> task, CancellationToken token) {
    if (!token.CanBeCancelled())
        return task;
    const TaskSource<T> result;
    const auto registration =
        std::make_shared<CancellationRegistration>(token.Register([result] { result.TrySetCancelled(); }));
    result.Follow(task);
    // The callback holds the result, so it must not outlive the task, and the result must not hold it.
    task.Then([registration] {});
    return result.Task();
}

}
