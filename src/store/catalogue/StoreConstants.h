#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Store {

class StoreConstants {
public:
    StoreConstants() = delete;

    // The id of the store that the store screen shows.
    static constexpr std::string_view STORE_ID = "main-store";
    // The file name of the cached catalogue.
    static constexpr std::string_view STORE_JSON = "main-store.json";
};

// The sources of the stores' catalogues: Part<StoreSettings>(). Without addresses, nothing is sold.
struct StoreSettings {
    // The addresses, with {0} for the version, as in "https://host/{0}/main-store.json".
    std::vector<std::string> Addresses;
    // The key that verifies the catalogues' signatures: an RSA key in XML form.
    std::string PublicKey;
};

}
