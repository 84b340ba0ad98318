#pragma once

#include "engine/tasks/Disposable.h"

#include <functional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Runs a function each time it is disposed.
class LambdaDisposable final : public Engine::Counted, public Engine::IDisposable {
public:
    explicit LambdaDisposable(std::function<void()> dispose)
        : _dispose(std::move(dispose)) {}

    void Dispose() override { _dispose(); }

private:
    std::function<void()> _dispose;
};

}
