#include "session/location/GeoLocationService.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::Location {

Engine::Task<> GeoLocationService::Initialize() {
    const auto provider = Engine::Make<QLCore::Utils::HttpUtils::GeolocationProvider>();
    try {
        _geoLocation = co_await provider->GetGeolocation();
    } catch (const Engine::FormatError&) {
        Engine::Log::Exception(std::current_exception());
    }
}

}
