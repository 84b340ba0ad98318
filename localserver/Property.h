#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// Houses and vehicles. Each player has at most one of each, and only he may change it.
class Property {
public:
    explicit Property(Rooms& rooms);

private:
    void SendState(const Player& player, const Room& room) const;

    Rooms& _rooms;
};

}
