#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// What stands in a room and what is switched there.
class Things {
public:
    explicit Things(Rooms& rooms);
};

}
