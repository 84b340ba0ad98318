#include "content/Settings.h"

#include "boot/legal/LegalConstants.h"
#include "boot/settings/WebPages.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Commands.h"
#include "engine/device/Resources.h"
#include "foundation/downloads/GeolocationProvider.h"
#include "foundation/security/SecretsProvider.h"
#include "privateserver/api/PrivateServerPlatformSettings.h"
#include "session/accounts/HurlonSettings.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/connection/VersionUpdateHelper.h"
#include "social/news/NewsData.h"
#include "store/catalogue/StoreConstants.h"
#include "world/configuration/EntityInteractionSettings.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/EntitySystemSettings.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Configuration::NetworkingConfiguration;

namespace {

Ref<NetworkingConfiguration> Networking() {
    const auto networking = Make<NetworkingConfiguration>();
    networking->_protocolVersion = "1.0.0";
    return networking;
}

Ref<Entities::EntitySystemSettings> EntityLog() {
    const auto settings = Make<Entities::EntitySystemSettings>();
    // In a full room, 1,500 positions arrive each second. They would flood the log.
    settings->IgnoreProcessing = {Entities::ComponentType::Of<Entities::Components::TransformComponent>()};
    return settings;
}

Ref<Configuration::GlobalAudios> Audios() {
    const auto audios = Make<Configuration::GlobalAudios>();
    audios->_grabHoldableClickAudio = Ref(&AssetOf(BuildClick));
    audios->_releaseHoldableClickAudio = Ref(&AssetOf(BuildPop));
    audios->_slotInteractClickAudio = Ref(&AssetOf(BuildClick));
    audios->_goodNewsAudio = Ref(&AssetOf(BuildChime));
    return audios;
}

Ref<Entities::Behaviours::EntityInteractionSettings> Interactions() {
    const auto interactions = Make<Entities::Behaviours::EntityInteractionSettings>();
    interactions->_grab = Ref(&AssetOf(BuildGrabCommand));
    interactions->_drop = Ref(&AssetOf(BuildDropCommand));
    interactions->_dropWeapon = Ref(&AssetOf(BuildDropWeaponCommand));
    return interactions;
}

}

void BuildSettings(Configuration::Settings& settings) {
    settings._configurationSections = {Networking(), Audios(), EntityLog(), Interactions()};
}

void UseServers(const ServerAddresses& servers) {
    for (const auto& section : AssetOf(BuildSettings)._configurationSections) {
        if (auto* networking = dynamic_cast<NetworkingConfiguration*>(section.Get()))
            networking->_lobbyUrl._production._value = servers.Lobby;
    }
    Part<Quenlow::HurlonAuthentication::Scripts::HurlonSettings>().BaseURL = servers.Accounts;
    Part<Quenlow::QLCore::Utils::HttpUtils::GeolocationSettings>().BaseURL = servers.Accounts + "/";
    if (!servers.Pages.empty()) {
        Part<Legal::PolicySettings>().BaseURL = servers.Pages;
        Part<SettingsScreen::WebPageSettings>() = {servers.Pages, servers.Pages + "/support"};
        Part<Connection::StorePageSettings>().BaseURL = servers.Pages;
    }
    if (!servers.Catalogue.empty())
        Part<Store::StoreSettings>() = {{servers.Catalogue}, servers.CatalogueKey};
    if (!servers.PrivateServers.empty())
        Part<PrivateServer::API::PrivateServerPlatformSettings>() = {
            servers.PrivateServers, servers.PrivateServers};
    Part<News::NewsSettings>().Address = servers.News;
    Part<Resources>().Add(std::string(Utils::SecretsProvider::BundleResourceName),
        fmt::format("hurlon/application-key-android-prod={}\nhurlon/application-secret-android-prod={}\n",
            servers.ApplicationKey, servers.ApplicationSecret));
}

}
