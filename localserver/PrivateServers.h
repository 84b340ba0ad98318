#pragma once

#include "localserver/Rooms.h"

#include <set>

namespace LocalServer {

// Servers beside the public one: those that players have for themselves, and the apocalyptic world, where
// everybody may go. Whoever comes from another thread uses GameServer::Locked for all of it.
class PrivateServers {
public:
    // How clients ask for it.
    static constexpr std::string_view ApocalypticWorld = "b9b9c1f4-1e53-4743-b36f-c2b72ce49e76";
    static constexpr int MostPlayers = 15;
    // It is night there, and zombies walk.
    static constexpr int ApocalypticTheme = 800002;

    explicit PrivateServers(Rooms& rooms);

    Rooms& World() const { return _rooms; }

    // --- Servers ---

    // These give none if there is none.
    PrivateServer* Find(const std::string& id) const;
    PrivateServer* OwnedBy(const std::string& userId) const;
    PrivateServer* At(const Room& room) const;

    // Makes a server for somebody who has none.
    PrivateServer& Create(const std::string& owner, std::string name);

    // Dresses it anew for all who are there.
    void SetTheme(PrivateServer& server, int theme);

    // What the server looks like that a room is on.
    int ThemeOf(const Room& room) const;

    // Called with a server's main room after everybody there has heard of its new theme.
    void OnThemeChanged(std::function<void(Room&)> handler) { _themeChanged = std::move(handler); }

    static bool IsMember(const PrivateServer& server, const std::string& userId);
    static bool IsInvited(const PrivateServer& server, const std::string& userId);

    // Takes the user's invitation back, if he has one, and asks him no more by itself.
    static void EndInvitation(PrivateServer& server, const std::string& userId);

    // --- Who is where ---

    std::size_t PlayersOn(const std::string& serverId) { return PlayersAt(serverId).size(); }

    // Leads the user's next login to a server, or to the public one for an empty id. Gives why not, in the
    // lobby's words, or an empty text.
    std::string Send(const std::string& userId, const std::string& serverId);

    // Lets somebody who plays by himself accept what he is invited to, and sends him to where his hosts are:
    // home, if they are nowhere. Gives whether he has to connect anew for that.
    bool Follow(const std::string& userId, int home = Rooms::Main);

private:
    int MainRoomOf(const std::string& serverId);
    std::vector<Player*> PlayersAt(const std::string& serverId);

    void HandleOwners();
    void HandleVisitors();

    Rooms& _rooms;
    // The servers' ids, in the order of their rooms' numbers. The public one has none.
    std::vector<std::string> _ids{"", std::string(ApocalypticWorld)};
    // Those who play by themselves.
    std::set<std::string> _followers;
    std::function<void(Room&)> _themeChanged = [](Room&) {};
};

}
