#pragma once

// The reasons for which the game server refuses something, sent as one byte.
namespace Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event {

enum class ConnectionFailureReason {
    Unknown = 0,
    NoConnection = 1,
    AuthenticationFailedNoCredential = 2,
    AuthenticationFailedTimeout = 3,
    AuthenticationFailedUnknown = 4,
    WrongConnectionResponse = 5,
};

enum class RoomJoinFailureReason {
    Unknown = 0,
    RoomIsFull = 1,
    RoomDoesNotExist = 2,
    UserAlreadyInRoom = 3,
};

}

namespace Gravelwing {

using Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event::ConnectionFailureReason;
using Vostra::VXCore::Gravelwing::Scripts::Gravelwing::Event::RoomJoinFailureReason;

}
