#pragma once

#include "world/configuration/Settings.h"

namespace Content {

// Builds the game's settings. UseServers adds the addresses of the servers.
void BuildSettings(Quenlow::Zimbary::Gameplay::Configuration::Settings& settings);

// The addresses of the game's servers, without trailing slashes, and the keys that sign requests.
struct ServerAddresses {
    std::string Lobby;
    std::string Accounts;
    std::string ApplicationKey;
    std::string ApplicationSecret;
    // The server of the web pages that players read in their browsers. If empty, the default address is kept.
    std::string Pages;
    // The address of the store's catalogue, with {0} in place of the version. Without it, nothing is for
    // sale.
    std::string Catalogue;
    // The public key that verifies the catalogue's signature.
    std::string CatalogueKey;
    // The server of the API for private servers: their members and invitations. If empty, the default address
    // is kept.
    std::string PrivateServers;
    // The address of the news file. Without it, the news boards in the world stay hidden.
    std::string News;
};

// Writes the addresses into the settings. Call it before the first scene is loaded.
void UseServers(const ServerAddresses& servers);

}
