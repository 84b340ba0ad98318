#pragma once

#include "net/transport/FailureReasons.h"

#include <variant>

namespace Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event {

// The result of the user's attempt to join a room.
struct RoomJoinedResponse {
    struct Success {
        int RoomId;
    };

    struct Failure {
        RoomJoinFailureReason FailureReason;
    };

    bool IsSuccess() const { return std::holds_alternative<Success>(Outcome); }

    std::variant<Success, Failure> Outcome;
};

// The user has left a room.
struct RoomLeftResponse {
    int RoomId;
};

}

namespace Gravelwing {

using Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event::RoomJoinedResponse;
using Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event::RoomLeftResponse;

}
