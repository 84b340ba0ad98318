#include "foundation/downloads/GeolocationProvider.h"

#include "engine/core/Runtime.h"

namespace Quenlow::QLCore::Utils::HttpUtils {

GeolocationProvider::GeolocationProvider()
    : _httpClient(Engine::Make<HttpClient>(Engine::Part<GeolocationSettings>().BaseURL)) {}

Engine::Task<Geolocation::GeoLocation> GeolocationProvider::GetGeolocation() {
    constexpr int Attempts = 5;
    const ::HttpUtils::Request request = {.method = ::HttpUtils::RequestMethod::GET, .path = "v1/geoip"};
    const std::optional<SendResponse> response = co_await _httpClient->SendWithRetry(request, Attempts);
    if (!response || response->code != 200)
        co_return DefaultLocation;
    co_return Engine::FromJson<Geolocation::GeoLocation>(response->body).value_or(DefaultLocation);
}

}
