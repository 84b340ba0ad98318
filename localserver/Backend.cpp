#include "localserver/Backend.h"

#include "localserver/Nicknames.h"

#include <fmt/format.h>

namespace LocalServer {

namespace {

// The interval at which players send their positions.
constexpr std::chrono::milliseconds TickInterval(66);

const std::filesystem::path& CreateFolder(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    return folder;
}

}

Backend::Backend(
    const std::filesystem::path& folder, const std::string& protocolVersion, Shop::Clock playersClock)
    : _accounts(CreateFolder(folder) / "accounts.json", _application)
    , _world(_game, folder / "profiles.json", std::move(playersClock))
    , _lobby(_accounts, protocolVersion, {.TcpPort = _game.TcpPort(), .UdpPort = _game.UdpPort()},
          &_world.PrivateServers())
    , _platform(_accounts, _world.PrivateServers()) {
    _world.SetIdentification([this](const std::string& token) { return Identify(token); });
    _world.SetNicknameCheck(&RefusalOfNickname);
    OpenWinterWorld();
    _game.SetTickInterval(TickInterval);
    std::string version = protocolVersion;
    std::ranges::replace(version, '.', '_');
    _content.Publish("store/" + version + "/main-store.json", [this] { return _world.Shop().Catalogue(); });
}

void Backend::OpenWinterWorld() {
    constexpr unsigned Host = 1;
    constexpr int WinterEvening = 800003;
    const std::string host = SimulatedPlayer::UserIdOf(Host);
    _game.Locked([&] {
        PrivateServers& servers = _world.PrivateServers();
        if (servers.OwnedBy(host))
            return;
        auto& shown = _world.Profiles().Of(host).Public;
        if (!shown)
            shown.emplace().set_nickname(SimulatedPlayer::NicknameOf(Host) + "#" +
                                         _world.Profiles().FreeHash(SimulatedPlayer::NicknameOf(Host)));
        PrivateServer& server = servers.Create(host, "Aurora");
        server.Theme = WinterEvening;
        server.IsOpen = true;
    });
}

std::string Backend::Identify(const std::string& token) const {
    if (token.starts_with(_tokenPrefix))
        return token.substr(_tokenPrefix.size());
    return _accounts.UserOf(token).value_or("");
}

std::unique_ptr<SimulatedPlayer> Backend::CreatePlayer(const Venue& place, unsigned number) const {
    return std::make_unique<SimulatedPlayer>(_game.TcpPort(), _game.UdpPort(), place, number,
        _tokenPrefix + SimulatedPlayer::UserIdOf(number), [this, number] {
            return _game.Locked([&] {
                return _world.PrivateServers().FollowHosts(
                    SimulatedPlayer::UserIdOf(number), _world.RoomForSimulatedPlayers());
            });
        });
}

std::unique_ptr<SimulatedPlayer> Backend::CreatePlayerOnOtherSquare(const Venue& place, unsigned number) {
    return std::make_unique<SimulatedPlayer>(_game.TcpPort(), _game.UdpPort(), place, number,
        _tokenPrefix + SimulatedPlayer::UserIdOf(number), [this, number] {
            return _game.Locked([&] {
                return _world.PrivateServers().FollowHosts(
                    SimulatedPlayer::UserIdOf(number), Rooms::OtherSquare);
            });
        });
}

}
