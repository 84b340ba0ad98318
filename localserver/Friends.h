#pragma once

#include "localserver/PrivateServers.h"

namespace LocalServer {

// Who is whose friend, and how one visits another. Friends hear of each other's coming and going.
class Friends {
public:
    Friends(Rooms& rooms, const PrivateServers& servers);

private:
    // Asks for somebody's friendship, accepts it or ends it: what each of the two has of the other then.
    void OnRequest(const char* key, Protocol::FriendshipStatus own, Protocol::FriendshipStatus others);

    // Tells them whether he is there.
    void SendFriendsOf(const std::string& user);

    // What a user is told of another one.
    Protocol::FriendData DataOf(const std::string& user, const std::string& other) const;

    // Also tells the user, if he is there.
    void SetStatus(const std::string& user, const std::string& other, Protocol::FriendshipStatus status);

    Rooms& _rooms;
};

}
