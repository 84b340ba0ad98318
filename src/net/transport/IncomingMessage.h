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
        // A constructor creates the event in place, for speed: there are very many events.
        Event(Engine::ByteView name, Engine::ByteView content)
            : eventName(ReadAscii(name))
            , data(content) {}

        std::string eventName;
        // Refers to the bytes from which the message was read.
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

    // Several messages that were sent as one.
    struct Batch {
        std::vector<IncomingMessage> messages;
    };

    // Never sent. Represents the end of the stream.
    struct Disconnection {};

    // Never sent. Represents bytes that are not a valid message.
    struct Invalid {};

    // In the order of the type bytes, which start at 1.
    using Kinds = std::variant<Ping, Pong, Connected, ConnectionFailed, Event, JoinedRoom, LeftRoom,
        RoomEvent, OtherUserJoinedRoom, OtherUserLeftRoom, OtherUserConnected, OtherUserDisconnected, Batch,
        Disconnection, Invalid>;

    template <class T>
    const T* As() const {
        return std::get_if<T>(&Content);
    }

    Kinds Content;
};

}
