#pragma once

#include "localserver/ContentServer.h"
#include "localserver/GameWorld.h"
#include "localserver/LobbyServer.h"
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

    std::string PagesUrl() const { return _pages.Url(); }

    // The store's catalogue, with {0} in the place of the protocol's version; and what its signature is
    // checked with.
    std::string CatalogueUrl() const { return _content.Url() + "store/{0}/main-store.json"; }

    std::string CatalogueKey() const { return _content.PublicKey(); }

private:
    const ApplicationId _application{RandomText(), RandomText()};
    const AccountsServer _accounts;
    GameServer _game;
    GameWorld _world;
    const LobbyServer _lobby;
    const WebPages _pages;
    ContentServer _content;
};

}
