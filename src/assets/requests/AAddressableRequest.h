#pragma once

#include "assets/requests/IErasedRequest.h"
#include "engine/content/ContentStore.h"

namespace Quenlow::AddressableExtras::Requests {

// An operation on content with a result of type T. The load queue starts it when the limit allows. Each
// request can be used once.
template <class T>
class AAddressableRequest : public IErasedRequest {
public:
    const Engine::CancellationToken& CancellationToken() const final { return _cancellationToken; }

    std::optional<RequestStatus> Status() const final { return _status; }

    const std::any& Result() const final { return _result; }

    const std::exception_ptr& Exception() const final { return _exception; }

    void Run() final { RunToTheEnd().Forget(); }

    void Abort() final {
        _handle.Release();
        _status = RequestStatus::Canceled;
    }

protected:
    explicit AAddressableRequest(Engine::CancellationToken cancellationToken)
        : _cancellationToken(std::move(cancellationToken)) {}

    // Starts the operation. If it has a content handle, it stores that in _handle before its first wait.
    virtual Engine::Task<T> Start() = 0;

    Engine::ContentHandle _handle;

private:
    Engine::Task<> RunToTheEnd() {
        _status = RequestStatus::Pending;
        try {
            T result = co_await Start();
            if (_status == RequestStatus::Pending) {
                _result = std::move(result);
                _status = RequestStatus::Succeeded;
            }
        } catch (const Engine::CancelledError&) {
            Fail(RequestStatus::Canceled);
        } catch (...) {
            Fail(RequestStatus::Faulted);
        }
    }

    // Does nothing if the request was aborted.
    void Fail(RequestStatus status) {
        if (_status != RequestStatus::Pending)
            return;
        _exception = std::current_exception();
        _status = status;
    }

    const Engine::CancellationToken _cancellationToken;
    std::optional<RequestStatus> _status;
    std::any _result;
    std::exception_ptr _exception;
};

}
