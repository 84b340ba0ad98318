#pragma once

#include "localserver/ContentServer.h"
#include "localserver/GameWorld.h"
#include "localserver/LobbyServer.h"
#include "localserver/PlatformServer.h"
#include "localserver/SimulatedPlayer.h"
#include "localserver/WebPages.h"

namespace LocalServer {

// All servers that the game talks to, on this machine. The players' accounts and profiles are kept in a
// folder, in files that only their owner can read.
class Backend {
public:
    Backend(const std::filesystem::path& folder, const std::string& protocolVersion,
        Shop::Clock playersClock = WallClock);

    // The credentials with which the game must sign its requests. They are new in each run.
    const ApplicationId& Application() const { return _application; }

    // The servers' addresses, without a slash at their ends.
    std::string AccountsUrl() const { return _accounts.Url(); }

    std::string LobbyUrl() const { return _lobby.Url(); }

    // The address of the services for private servers.
    std::string PlatformUrl() const { return _platform.Url(); }

    std::string PagesUrl() const { return _pages.Url(); }

    // The address of the store's catalogue, with {0} in place of the protocol's version, and the key that
    // verifies the catalogue's signature.
    std::string CatalogueUrl() const { return _content.Url() + "store/{0}/main-store.json"; }

    std::string CatalogueKey() const { return _content.PublicKey(); }

    // Serves a file at ContentUrl() followed by this path.
    void Publish(const std::string& path, std::string content) { _content.Publish(path, std::move(content)); }

    // Serves a file that is not written yet: requests for it wait until the function returns.
    void Publish(const std::string& path, std::function<std::string()> write) {
        _content.Publish(path, std::move(write));
    }

    // The address of published files. It ends with a slash.
    std::string ContentUrl() const { return _content.Url(); }

    // Creates another player, who plays by himself as long as his owner updates him. The place must outlive
    // him. Each number makes a different player.
    std::unique_ptr<SimulatedPlayer> CreatePlayer(const Venue& place, unsigned number) const;

    // Like CreatePlayer, but on another square, which players reach only by visiting somebody there.
    std::unique_ptr<SimulatedPlayer> CreatePlayerOnOtherSquare(const Venue& place, unsigned number);

    // Calls a function with all rooms and players under the game server's lock, and returns its result. No
    // server handles anything that needs the lock meanwhile.
    template <class F>
    auto Locked(F function) {
        return _game.Locked([&] { return function(_world.PrivateServers().World()); });
    }

    // Advances the game server's clock by this time at once.
    void Tick(std::chrono::milliseconds passed) { _game.Tick(passed); }

private:
    // Gives one of the simulated players a private server that is open to everybody.
    void OpenWinterWorld();
    // The user id that the token belongs to, or an empty text.
    std::string Identify(const std::string& token) const;

    const ApplicationId _application{RandomText(), RandomText()};
    // The prefix of simulated players' tokens.
    const std::string _tokenPrefix = RandomText();
    const AccountsServer _accounts;
    GameServer _game;
    GameWorld _world;
    const LobbyServer _lobby;
    const PlatformServer _platform;
    const WebPages _pages;
    ContentServer _content;
};

}
