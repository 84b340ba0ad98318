#pragma once

#include "world/configuration/Settings.h"

namespace Content {

// The game's settings. They name no servers: see UseServers.
void BuildSettings(Quenlow::Zimbary::Gameplay::Configuration::Settings& settings);

// Where the game's servers are, without slashes at the ends, and what it signs its requests with.
struct ServerAddresses {
    std::string Lobby;
    std::string Accounts;
    std::string ApplicationKey;
    std::string ApplicationSecret;
    // Has the pages that players read in their browsers. An empty one leaves them where they are.
    std::string Pages;
    // The store's catalogue, with {0} in the place of the version, and the key of its signature. Without an
    // address, nothing is sold.
    std::string Catalogue;
    std::string CatalogueKey;
    // The services that know who has private servers, and who may go there. An empty one leaves them where
    // they are.
    std::string PrivateServers;
    // The news file. Without an address, the boards in the world stay hidden.
    std::string News;
};

// Enters them into the settings; to be called before the first scene.
void UseServers(const ServerAddresses& servers);

}
