#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Lets an asynchronous handler subscribe to an ordinary event. Each call cancels the previous run. Subscribe
// with (helper, &CancellableCallbackHelper::Invoke).
template <class T>
class CancellableCallbackHelper final : public Engine::Counted, public Engine::IDisposable {
public:
    // The body handles its own failures. Its object is held weakly.
    explicit CancellableCallbackHelper(Engine::Callback<Engine::Task<>(Engine::CancellationToken, T)> body) {
        _body.Subscribe(std::move(body));
    }

    void Invoke(T value) {
        if (_cancellation)
            _cancellation->Cancel();
        _cancellation.emplace();
        _body.Raise(_cancellation->Token(), std::move(value));
    }

    // The latest run continues and is not cancelled.
    void Dispose() override { _cancellation.reset(); }

private:
    Engine::Event<Engine::Task<>(Engine::CancellationToken, T)> _body;
    std::optional<Engine::CancellationSource> _cancellation;
};

}
