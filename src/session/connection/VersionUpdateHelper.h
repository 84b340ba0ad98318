#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Connection {

// The store in which the game is published: Part<StorePageSettings>().
struct StorePageSettings {
    // The store's address, without a slash at its end.
    std::string BaseURL;
};

// Leads players to the newer version of the game that the servers demand.
class VersionUpdateHelper {
public:
    VersionUpdateHelper() = delete;

    static void ShowUpdatePopup();
    // Opens the game's page in the store.
    static void OpenURL();
};

}
