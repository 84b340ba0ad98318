#pragma once

#include "foundation/downloads/GeolocationProvider.h"

namespace Quenlow::Zimbary::Gameplay::Location {

// Knows where the player is, for prices and for what is allowed there. A service.
class GeoLocationService final : public Engine::Counted {
public:
    using GeoLocationData = QLCore::Utils::Geolocation::GeoLocation;

    // The countries, by their codes, are those without chat.
    explicit GeoLocationService(std::vector<std::string> restrictedChatCountries)
        : _restrictedChatCountries(std::move(restrictedChatCountries)) {}

    // Asks once; the default location stays if there is no answer, or none that can be read.
    Engine::Task<> Initialize();

    const GeoLocationData& GeoLocation() const { return _geoLocation; }

    // Chat is restricted everywhere for now, whatever the countries say.
    bool IsChatRestricted() const { return true; }

private:
    GeoLocationData _geoLocation = QLCore::Utils::HttpUtils::GeolocationProvider::DefaultLocation;
    const std::vector<std::string> _restrictedChatCountries;
};

}
