#pragma once

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The locations of the world that analytics events report.
enum class Locations : int {
    Lighthouse,
    Beach,
    Racetrack,
    PoliceStation,
    Lake,
    Square,
    GasStation,
    Market,
    Bank,
    Houses,
    Nightclub,
    Coffee,
    Placeholder1,
    Placeholder2,
    Placeholder3
};

}
