#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"
#include "player/minimap/Locations.h"

#include <array>

namespace Quenlow::Zimbary::Gameplay::Analytics {

// The figures of a session: its length, a histogram of the frame rate, and the seconds that the player spent
// at each location.
class GameSessionEvent final : public Vostra::VXCore::Analytics::BaseAnalyticsEventStopwatch {
public:
    using Locations = Minimap::Locations;

    // Starts the stopwatch. All locations begin with 0 seconds.
    GameSessionEvent();

    std::string Name() const override { return "game_session"; }

    int Revision() const override { return 1; }

    void UpdateFPSHistogram(int fps);

    void UpdateLocationsHistogram(Locations location) { ++_locations[location]; }

    void UpdateServerThemeId(int serverThemeId) { _serverThemeId = serverThemeId; }

    // Stops the stopwatch and fills the parameters.
    void Finish();

private:
    // Counts samples in bins of 5 frames per second. The last bin has no upper bound.
    std::array<std::int64_t, 6> _fpsBins{};
    int _serverThemeId = 0;
    Engine::OrderedMap<Locations, std::int64_t> _locations;
};

}
