#pragma once

#include "localserver/PrivateServers.h"

namespace LocalServer {

// The friendships between players, and visits to friends. Players are told when a friend comes online or
// leaves.
class Friends {
public:
    Friends(Rooms& rooms, const PrivateServers& servers);

private:
    // Handles a request that asks for a friendship, accepts it or ends it. The arguments are the status that
    // the friendship has afterwards for the player himself and for the other one.
    void OnRequest(const char* key, Protocol::FriendshipStatus own, Protocol::FriendshipStatus others);

    // Tells the user's friends whether he is online.
    void NotifyFriendsOf(const std::string& user);

    // The friendship's record, as it is sent to the user.
    Protocol::FriendData DataOf(const std::string& user, const std::string& other) const;

    // Changes the friendship on the user's side, and tells him if he is online.
    void SetStatus(const std::string& user, const std::string& other, Protocol::FriendshipStatus status);

    Rooms& _rooms;
};

}
