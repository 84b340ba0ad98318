#pragma once

#include "localserver/ContentServer.h"
#include "localserver/GameWorld.h"
#include "localserver/Guest.h"
#include "localserver/LobbyServer.h"
#include "localserver/PlatformServer.h"
#include "localserver/WebPages.h"

namespace LocalServer {

// All servers that the game talks to, for whoever plays without real ones. The players' accounts and profiles
// are kept in a folder, in files that only their owner can read.
class Backend {
public:
    Backend(const std::filesystem::path& folder, const std::string& protocolVersion,
        Shop::Clock playersClock = WallClock);

    // What the game must sign its requests with: made anew each time.
    const ApplicationId& Application() const { return _application; }

    // Without a slash at their ends.
    std::string AccountsUrl() const { return _accounts.Url(); }

    std::string LobbyUrl() const { return _lobby.Url(); }

    // The services for private servers.
    std::string PlatformUrl() const { return _platform.Url(); }

    std::string PagesUrl() const { return _pages.Url(); }

    // The store's catalogue, with {0} in the place of the protocol's version; and what its signature is
    // checked with.
    std::string CatalogueUrl() const { return _content.Url() + "store/{0}/main-store.json"; }

    std::string CatalogueKey() const { return _content.PublicKey(); }

    // Serves a file from now on, at ContentUrl() and this path.
    void Publish(const std::string& path, std::string content) { _content.Publish(path, std::move(content)); }

    // Ends with a slash.
    std::string ContentUrl() const { return _content.Url(); }

    // Another player in the game, who plays by himself as long as his owner updates him. The place stays with
    // the caller; each number makes another one.
    std::unique_ptr<Guest> Invite(const GuestPlace& place, unsigned number) const;

    // The same on another square, where one gets only by visiting somebody there.
    std::unique_ptr<Guest> InviteElsewhere(const GuestPlace& place, unsigned number);

    // Lets so much time pass for the game server at once.
    void Tick(std::chrono::milliseconds passed) { _game.Tick(passed); }

private:
    // One of the others has a world of his own, where everybody may come.
    void OpenWinterWorld();
    // Whose user this token is, or an empty text.
    std::string Identify(const std::string& token) const;

    const ApplicationId _application{RandomText(), RandomText()};
    // What the tokens of guests begin with.
    const std::string _invitation = RandomText();
    const AccountsServer _accounts;
    GameServer _game;
    GameWorld _world;
    const LobbyServer _lobby;
    const PlatformServer _platform;
    const WebPages _pages;
    ContentServer _content;
};

}
