#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Makes a plain callback of a handler that takes its time: each call cancels the run before it. Subscribe
// with (helper, &CancellableCallbackHelper::Invoke).
template <class T>
class CancellableCallbackHelper final : public Engine::Counted, public Engine::IDisposable {
public:
    // The body deals with its own failures. Its object is observed, not held.
    explicit CancellableCallbackHelper(Engine::Callback<Engine::Task<>(Engine::CancellationToken, T)> body) {
        _body.Subscribe(std::move(body));
    }

    void Invoke(T value) {
        if (_cancellation)
            _cancellation->Cancel();
        _cancellation.emplace();
        _body.Raise(_cancellation->Token(), std::move(value));
    }

    // Lets the latest run go on by itself.
    void Dispose() override { _cancellation.reset(); }

private:
    Engine::Event<Engine::Task<>(Engine::CancellationToken, T)> _body;
    std::optional<Engine::CancellationSource> _cancellation;
};

}
