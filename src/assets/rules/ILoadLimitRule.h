#pragma once

#include "engine/core/Counted.h"

namespace Quenlow::AddressableExtras {

// Decides how many loads may run at once.
class ILoadLimitRule : public Engine::Counted {
public:
    // Asked once in each step of the queue.
    virtual int MaxConcurrentOperations() const = 0;
};

}
