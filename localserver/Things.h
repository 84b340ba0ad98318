#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// The things in a room and their modes, such as whether they are switched on.
class Things {
public:
    explicit Things(Rooms& rooms);
};

}
