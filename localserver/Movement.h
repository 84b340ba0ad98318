#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// Where players and things are. A vehicle is where its driver is.
class Movement {
public:
    explicit Movement(Rooms& rooms);
};

}
