#pragma once

#include "engine/tasks/Cancellation.h"

#include <any>
#include <optional>

namespace Quenlow::AddressableExtras::Requests {

enum class RequestStatus { Pending, Succeeded, Faulted, Canceled };

// A request as the load queue sees it, independent of the type of its result.
class IErasedRequest : public Engine::Counted {
public:
    virtual const Engine::CancellationToken& CancellationToken() const = 0;

    // None until the request is started.
    virtual std::optional<RequestStatus> Status() const = 0;

    // Set once the status is Succeeded.
    virtual const std::any& Result() const = 0;

    // Set once the status is Faulted or Canceled, unless Abort was called.
    virtual const std::exception_ptr& Exception() const = 0;

    // Starts the request and returns at once.
    virtual void Run() = 0;

    // Cancels the request and releases its content, even if that is still being loaded.
    virtual void Abort() = 0;
};

}
