#pragma once

#include "engine/tasks/Disposable.h"

#include <functional>

namespace Gravelwing::Util {

// Calls a function each time it is disposed.
class DisposeAction final : public Engine::IDisposable {
public:
    explicit DisposeAction(std::function<void()> action)
        : _action(std::move(action)) {}

    void Dispose() override { _action(); }

private:
    std::function<void()> _action;
};

}
