#pragma once

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The places of the world by which analytics tells where the player is.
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
