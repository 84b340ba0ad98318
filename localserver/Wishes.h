#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// What guests would like to have. A wish goes with whoever has it.
class Wishes {
public:
    explicit Wishes(Rooms& rooms);

private:
    // Items by the players' entities, for each room.
    std::map<int, std::map<std::string, int>> _wishes;
};

}
