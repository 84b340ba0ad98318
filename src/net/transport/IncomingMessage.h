#pragma once

#include "engine/values/Bytes.h"
#include "net/transport/Ascii.h"
#include "net/transport/FailureReasons.h"

#include <string>
#include <variant>
#include <vector>

namespace Gravelwing {

// A message from the game server.
struct IncomingMessage {
    struct Ping {};

    struct Pong {};

    struct Connected {
        int playerId;
        std::string playerKey;
    };

    struct ConnectionFailed {
        ConnectionFailureReason failureReason;
    };

    struct Event {
        // Made from the bytes in its final place: events come by the hundred thousand.
        Event(Engine::ByteView name, Engine::ByteView content)
            : eventName(ReadAscii(name))
            , data(content) {}

        std::string eventName;
        // A part of what the message was read from.
        Engine::ByteView data;
    };

    struct JoinedRoom {
        bool Success;
        int RoomId;                          // 0 if it failed
        RoomJoinFailureReason FailureReason; // 0 if it succeeded
        std::vector<int> UsersInRoom;
    };

    struct LeftRoom {
        int roomId;
    };

    struct RoomEvent : Event {
        using Event::Event;
    };

    struct OtherUserJoinedRoom {
        int roomId;
        int userId;
    };

    struct OtherUserLeftRoom {
        int roomId;
        int userId;
    };

    struct OtherUserConnected {
        int userId;
    };

    struct OtherUserDisconnected {
        int userId;
    };

    // Messages that were sent as one.
    struct Batch {
        std::vector<IncomingMessage> messages;
    };

    // Never sent: what reading gives at the end of the stream.
    struct Disconnection {};

    // Never sent either: what reading gives in place of bytes that are no message.
    struct Nothing {};

    // In the order of the type bytes, which begin at 1.
    using Kinds = std::variant<Ping, Pong, Connected, ConnectionFailed, Event, JoinedRoom, LeftRoom,
        RoomEvent, OtherUserJoinedRoom, OtherUserLeftRoom, OtherUserConnected, OtherUserDisconnected, Batch,
        Disconnection, Nothing>;

    template <class T>
    const T* As() const {
        return std::get_if<T>(&Content);
    }

    Kinds Content;
};

}
