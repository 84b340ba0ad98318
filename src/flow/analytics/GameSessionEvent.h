#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"
#include "player/minimap/Locations.h"

#include <array>

namespace Quenlow::Zimbary::Gameplay::Analytics {

// How a stretch of play went: its length, how fast the frames came, and how many seconds the player was
// where.
class GameSessionEvent final : public Vostra::VXCore::Analytics::BaseAnalyticsEventStopwatch {
public:
    using Locations = Minimap::Locations;

    // Begins to measure. All places have 0 seconds.
    GameSessionEvent();

    std::string Name() const override { return "game_session"; }

    int Revision() const override { return 1; }

    void UpdateFPSHistogram(int fps);

    void UpdateLocationsHistogram(Locations location) { ++_locations[location]; }

    void UpdateServerThemeId(int serverThemeId) { _serverThemeId = serverThemeId; }

    // Ends measuring, and fills the parameters.
    void Finish();

private:
    // Windows with up to 5 frames a second less than the next; the last one has no upper bound.
    std::array<std::int64_t, 6> _fpsBins{};
    int _serverThemeId = 0;
    Engine::OrderedMap<Locations, std::int64_t> _locations;
};

}
