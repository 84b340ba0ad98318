#pragma once

#include "engine/values/Json.h"
#include "foundation/downloads/HttpClient.h"

namespace Quenlow::QLCore::Utils::Geolocation {

struct GeoLocation {
    std::string address;
    std::string country;
    std::int32_t city = 0;

    bool operator==(const GeoLocation&) const = default;

    using Fields = Engine::JsonFields<&GeoLocation::address, &GeoLocation::country, &GeoLocation::city>;
};

}

namespace Quenlow::QLCore::Utils::HttpUtils {

// The configuration of GeolocationProvider, accessed as Part<GeolocationSettings>().
struct GeolocationSettings {
    // The URL of the backend platform's public API, with a slash at its end.
    std::string BaseURL;
};

// Asks the backend platform for the location of the device.
class GeolocationProvider final : public Engine::Counted {
public:
    static inline const Geolocation::GeoLocation DefaultLocation{"", "Unknown", -1};

    GeolocationProvider();

    // Returns the default location if the platform does not answer. Throws FormatError if the answer cannot
    // be parsed.
    Engine::Task<Geolocation::GeoLocation> GetGeolocation();

private:
    const Engine::Ref<HttpClient> _httpClient;
};

}
