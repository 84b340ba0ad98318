#include "LocalServers.h"

#include "content/Settings.h"
#include "engine/device/Files.h"
#include "engine/device/Resources.h"
#include "foundation/downloads/GeolocationProvider.h"
#include "foundation/security/SecretsProvider.h"
#include "session/accounts/HurlonSettings.h"
#include "session/configuration/NetworkingConfiguration.h"

using namespace Engine;
using namespace Quenlow;
using Zimbary::Gameplay::Configuration::NetworkingConfiguration;
using Zimbary::Gameplay::Configuration::Settings;
using Zimbary::Gameplay::Utils::SecretsProvider;

namespace {

std::filesystem::path AccountsFile() {
    const std::filesystem::path folder = std::filesystem::path(DataFolder()) / "servers";
    std::filesystem::create_directories(folder);
    return folder / "accounts.json";
}

}

void LocalServers::StartIfNeeded() {
    if (!Settings::Get<NetworkingConfiguration>()->LobbyUrl())
        Part<LocalServers>();
}

LocalServers::LocalServers()
    : _accounts(AccountsFile(), _application)
    , _lobby(_accounts, Settings::Get<NetworkingConfiguration>()->ProtocolVersion(),
          {.TcpPort = _game.TcpPort(), .UdpPort = _game.UdpPort()}) {
    for (const auto& section : AssetOf(Content::BuildSettings)._configurationSections) {
        if (auto* networking = dynamic_cast<NetworkingConfiguration*>(section.Get()))
            networking->_lobbyUrl._production._value = _lobby.Url();
    }
    Part<HurlonAuthentication::Scripts::HurlonSettings>().BaseURL = _accounts.Url();
    Part<QLCore::Utils::HttpUtils::GeolocationSettings>().BaseURL = _accounts.Url() + "/";
    Part<Resources>().Add(std::string(SecretsProvider::BundleResourceName),
        fmt::format("hurlon/application-key-android-prod={}\nhurlon/application-secret-android-prod={}\n",
            _application.Key, _application.Secret));
}
