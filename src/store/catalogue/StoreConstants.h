#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Store {

class StoreConstants {
public:
    StoreConstants() = delete;

    // The store that the store screen shows.
    static constexpr std::string_view STORE_ID = "main-store";
    // Under this name the cache keeps what was downloaded.
    static constexpr std::string_view STORE_JSON = "main-store.json";
};

// Where the stores' catalogues are: Part<StoreSettings>(). Without addresses, nothing is sold.
struct StoreSettings {
    // With {0} in the place of the version, as in "https://host/{0}/main-store.json".
    std::vector<std::string> Addresses;
    // What the catalogues' signatures are checked with: an RSA key in its XML form.
    std::string PublicKey;
};

}
