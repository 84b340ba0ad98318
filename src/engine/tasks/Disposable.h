#pragma once

#include "engine/tasks/Task.h"

namespace Engine {

// Something that releases what it holds when asked to.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

// Something whose release takes time: starts it, and tells when it is done.
class IAsyncDisposable {
public:
    virtual ~IAsyncDisposable() = default;
    virtual Task<> DisposeAsync() = 0;
};

}
