#pragma once

#include "engine/core/Error.h"
#include "engine/values/Format.h"

namespace Quenlow::Zimbary::Gameplay::Server {

// The values are those of the transport's enumeration of this name.
enum class ConnectionFailureReason {
    Unknown = 0,
    NoConnection = 1,
    AuthenticationFailedNoCredential = 2,
    AuthenticationFailedTimeout = 3,
    AuthenticationFailedUnknown = 4,
    WrongConnectionResponse = 5,
};

// The game server could not be reached or rejected the user.
class ConnectionFailedException final : public Engine::Error {
public:
    explicit ConnectionFailedException(ConnectionFailureReason failureReason)
        : Error(Engine::Format("Connection failed: {0}", failureReason))
        , FailureReason(failureReason) {}

    const ConnectionFailureReason FailureReason;
};

}
