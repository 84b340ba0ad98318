#pragma once

#include "localserver/PrivateServers.h"

namespace LocalServer {

// Houses and vehicles. Each player has at most one of each, and only he may change it. Both disappear when he
// leaves. His house is stored in his profile, one for each private server and one for all public squares.
class Property {
public:
    Property(Rooms& rooms, const PrivateServers& servers);

    // Builds the player's stored house again, unless it still stands or its plot is taken. The player must
    // know the room's state.
    void RebuildHouse(const Player& player, Room& room);

private:
    void HandleCreation();
    void HandleChanges();
    void SendState(const Player& player, const Room& room) const;
    // Stores the present state of an entity if it is a house.
    void StoreHouse(const Room& room, const std::string& id);

    Rooms& _rooms;
    const PrivateServers& _servers;
};

}
