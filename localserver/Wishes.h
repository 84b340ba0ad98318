#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// The items that players wish for. A wish ends when its player leaves the room.
class Wishes {
public:
    explicit Wishes(Rooms& rooms);

private:
    // The items by the players' entity ids, for each room.
    std::map<int, std::map<std::string, int>> _wishes;
};

}
