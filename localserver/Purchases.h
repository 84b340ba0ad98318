#pragma once

#include "localserver/Rooms.h"
#include "localserver/Shop.h"

namespace LocalServer {

// Sells what the shop has to whoever can pay.
class Purchases {
public:
    Purchases(Rooms& rooms, const Shop& shop);
};

}
