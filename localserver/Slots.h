#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// Who sits where, what each hand holds and what lies in its place.
class Slots {
public:
    explicit Slots(Rooms& rooms);
};

}
