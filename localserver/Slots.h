#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// The slots: who sits on each seat, and what each hand or place holds.
class Slots {
public:
    explicit Slots(Rooms& rooms);
};

}
