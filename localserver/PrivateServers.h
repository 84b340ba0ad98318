#pragma once

#include "localserver/Rooms.h"

#include <set>

namespace LocalServer {

// The servers beside the public one: the players' private servers, and the apocalyptic world, which is open
// to everybody. Other threads must use GameServer::Locked.
class PrivateServers {
public:
    // The id by which clients ask for the apocalyptic world.
    static constexpr std::string_view ApocalypticWorld = "b9b9c1f4-1e53-4743-b36f-c2b72ce49e76";
    static constexpr int MaxPlayers = 15;
    // The theme with the night and the zombies.
    static constexpr int ApocalypticTheme = 800002;

    explicit PrivateServers(Rooms& rooms);

    Rooms& World() const { return _rooms; }

    // --- Servers ---

    // The server with this id, or null.
    PrivateServer* Find(const std::string& id) const;
    // The server that this user has created, or null.
    PrivateServer* OwnedBy(const std::string& userId) const;
    // The server whose room this is, or null.
    PrivateServer* At(const Room& room) const;

    // The id of the server that a room belongs to. It is empty for all public squares.
    const std::string& IdOf(int room) const;

    // Creates a server for a user who has none.
    PrivateServer& Create(const std::string& owner, std::string name);

    // Changes the server's theme, and tells all players on it.
    void SetTheme(PrivateServer& server, int theme);

    // The theme of the server that the room belongs to.
    int ThemeOf(const Room& room) const;

    // The function is called with the server's main room, after the players on the server have been told the
    // new theme.
    void OnThemeChanged(std::function<void(Room&)> handler) { _themeChanged = std::move(handler); }

    static bool IsMember(const PrivateServer& server, const std::string& userId);
    static bool IsInvited(const PrivateServer& server, const std::string& userId);

    // Removes the user's invitation, if he has one. An open server does not invite him again.
    static void EndInvitation(PrivateServer& server, const std::string& userId);

    // --- Players ---

    std::size_t PlayersOn(const std::string& serverId) { return PlayersAt(serverId).size(); }

    // Makes the user's next login lead to a server, or to the public one for an empty id. Returns the lobby's
    // reason if it refuses, or else an empty text.
    std::string SetDestination(const std::string& userId, const std::string& serverId);

    // The room that the user's login leads to: that of his destination if he may still go there, or else the
    // public main room.
    int RoomForLogin(const std::string& userId);

    // The main room of the server with this id, or of the public one for an empty id.
    int MainRoomOf(const std::string& serverId);

    // Lets a simulated player accept his invitations. His next login leads to the private server where one of
    // his hosts is, or to his home room if there is none. Returns whether he must reconnect to get there.
    bool FollowHosts(const std::string& userId, int home);

private:
    // The lobby's reason for keeping the user out of the server, or an empty text.
    std::string RefusalOf(const std::string& userId, const std::string& serverId);
    std::vector<Player*> PlayersAt(const std::string& serverId);

    void HandleOwners();
    void HandleVisitors();

    Rooms& _rooms;
    // The servers' ids in the order of their room numbers. The id of the public one is empty.
    std::vector<std::string> _ids{"", std::string(ApocalypticWorld)};
    // The user ids of those who play by themselves.
    std::set<std::string> _simulatedPlayers;
    std::function<void(Room&)> _themeChanged = [](Room&) {};
};

}
