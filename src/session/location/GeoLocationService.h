#pragma once

#include "foundation/downloads/GeolocationProvider.h"

namespace Quenlow::Zimbary::Gameplay::Location {

// Knows the player's country, for prices and for local restrictions. A service.
class GeoLocationService final : public Engine::Counted {
public:
    using GeoLocationData = QLCore::Utils::Geolocation::GeoLocation;

    // Takes the codes of the countries in which chat is not allowed.
    explicit GeoLocationService(std::vector<std::string> restrictedChatCountries)
        : _restrictedChatCountries(std::move(restrictedChatCountries)) {}

    // Requests the location. Without a readable answer, the default location stays.
    Engine::Task<> Initialize();

    const GeoLocationData& GeoLocation() const { return _geoLocation; }

    // Chat is restricted in all countries; the list is not used.
    bool IsChatRestricted() const { return true; }

private:
    GeoLocationData _geoLocation = QLCore::Utils::HttpUtils::GeolocationProvider::DefaultLocation;
    const std::vector<std::string> _restrictedChatCountries;
};

}
