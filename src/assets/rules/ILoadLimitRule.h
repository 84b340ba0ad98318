#pragma once

#include "engine/core/Counted.h"

namespace Quenlow::AddressableExtras {

// Decides how many loads may run at once.
class ILoadLimitRule : public Engine::Counted {
public:
    // Called once in each update of the queue.
    virtual int MaxConcurrentOperations() const = 0;
};

}
