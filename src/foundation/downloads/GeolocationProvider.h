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

// Where the location is asked for: Part<GeolocationSettings>().
struct GeolocationSettings {
    // The address of the backend platform's public API, with a slash at its end.
    std::string BaseURL;
};

// Asks the backend platform where the device is.
class GeolocationProvider final : public Engine::Counted {
public:
    static inline const Geolocation::GeoLocation DefaultLocation{"", "Unknown", -1};

    GeolocationProvider();

    // The default location if the platform does not answer. Throws FormatError if its answer cannot be read.
    Engine::Task<Geolocation::GeoLocation> GetGeolocation();

private:
    const Engine::Ref<HttpClient> _httpClient;
};

}
