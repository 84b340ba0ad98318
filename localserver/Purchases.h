#pragma once

#include "localserver/Rooms.h"
#include "localserver/Shop.h"

namespace LocalServer {

// Sells the shop's offers to players who can pay.
class Purchases {
public:
    Purchases(Rooms& rooms, const Shop& shop);
};

}
