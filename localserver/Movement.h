#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// The positions of players and things. A vehicle moves with its driver.
class Movement {
public:
    explicit Movement(Rooms& rooms);
};

}
