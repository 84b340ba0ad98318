#include "localserver/Backend.h"

#include "localserver/Nicknames.h"

namespace LocalServer {

namespace {

// As often as players tell where they are.
constexpr std::chrono::milliseconds TickInterval(66);

const std::filesystem::path& Made(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    return folder;
}

}

Backend::Backend(const std::filesystem::path& folder, const std::string& protocolVersion)
    : _accounts(Made(folder) / "accounts.json", _application)
    , _world(_game, folder / "profiles.json")
    , _lobby(_accounts, protocolVersion, {.TcpPort = _game.TcpPort(), .UdpPort = _game.UdpPort()}) {
    _world.SetIdentification(
        [this](const std::string& token) { return _accounts.UserOf(token).value_or(""); });
    _world.SetNicknameCheck(&RefusalOfNickname);
    _game.SetTickInterval(TickInterval);
}

}
