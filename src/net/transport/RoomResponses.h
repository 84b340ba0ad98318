#pragma once

#include "net/transport/FailureReasons.h"

#include <variant>

namespace Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event {

// What became of the user's entry into a room.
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

// The user is out of a room.
struct RoomLeftResponse {
    int RoomId;
};

}

namespace Gravelwing {

using Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event::RoomJoinedResponse;
using Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event::RoomLeftResponse;

}
