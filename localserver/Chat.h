#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// Brings what players write to everybody in their room.
class Chat {
public:
    explicit Chat(Rooms& rooms);
};

}
