#pragma once

#include "engine/values/Bytes.h"

#include <string_view>
#include <variant>

namespace Gravelwing {

// A message to the game server. It refers to its texts and bytes, which must outlive it.
struct OutgoingMessage {
    struct Ping {};

    struct Pong {};

    struct Connect {};

    // Resumes the connection for which the server gave the key.
    struct Reconnect {
        std::string_view playerKey;
    };

    struct Event {
        std::string_view eventName;
        Engine::ByteView data;
    };

    struct JoinRoom {
        int roomId;
    };

    struct LeaveRoom {
        int roomId;
    };

    struct RoomEvent {
        std::string_view eventName;
        Engine::ByteView data;
    };

    // In the order of the type bytes, which start at 1.
    using Kinds = std::variant<Ping, Pong, Connect, Reconnect, Event, JoinRoom, LeaveRoom, RoomEvent>;

    template <class T>
        requires std::is_constructible_v<Kinds, T>
    OutgoingMessage(T message)
        : Content(message) {}

    Kinds Content;
};

}
