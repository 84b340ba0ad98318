#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Connection {

// Where the game is published: Part<StorePageSettings>().
struct StorePageSettings {
    // The store's address, without a slash at its end.
    std::string BaseURL;
};

// Sends players to the newer game that the servers demand.
class VersionUpdateHelper {
public:
    VersionUpdateHelper() = delete;

    static void ShowUpdatePopup();
    // Opens the game's page in the store.
    static void OpenURL();
};

}
