#pragma once

#include "engine/tasks/Cancellation.h"

#include <any>
#include <optional>

namespace Quenlow::AddressableExtras::Requests {

enum class RequestStatus { Pending, Succeeded, Faulted, Canceled };

// What the load queue sees of a request, whatever it gives.
class IErasedRequest : public Engine::Counted {
public:
    virtual const Engine::CancellationToken& CancellationToken() const = 0;

    // None until the request is started.
    virtual std::optional<RequestStatus> Status() const = 0;

    // Set with Succeeded.
    virtual const std::any& Result() const = 0;

    // Set with Faulted and, unless it was aborted, Canceled.
    virtual const std::exception_ptr& Exception() const = 0;

    // Starts the request and returns at once.
    virtual void Run() = 0;

    // Ends the request and releases what it holds, or will hold.
    virtual void Abort() = 0;
};

}
