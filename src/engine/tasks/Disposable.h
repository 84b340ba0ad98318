#pragma once

#include "engine/tasks/Task.h"

namespace Engine {

// An object that can release its resources before it is destroyed.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

// An object whose release takes time: the task ends when everything is released.
class IAsyncDisposable {
public:
    virtual ~IAsyncDisposable() = default;
    virtual Task<> DisposeAsync() = 0;
};

}
