#pragma once

#include "localserver/GameServer.h"

namespace LocalServer {

// Lets the server bring the positions of players to everybody in their room. Each sends records of his own;
// at every tick those that have come are merged into one compressed event for all.
void RelayPositions(GameServer& server);

}
