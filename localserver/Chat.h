#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// Sends chat messages, and who is typing, to everybody in the player's room.
class Chat {
public:
    explicit Chat(Rooms& rooms);
};

}
