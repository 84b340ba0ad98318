#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The sunlight, ambient light and haze that go with a theme's sky.
struct Daylight {
    // Rotation of the sun's light, in degrees.
    Engine::Vector3 SunEuler;
    Engine::Color Sun;
    // Ambient light from above and from below.
    Engine::Color Sky;
    Engine::Color Ground;
    // Colour of the fog: that of the sky at the horizon.
    Engine::Color Haze;
};

// Returns the light of the theme with this item id, or the town's own light if there is no such theme.
Daylight DaylightOf(int theme);

// The themes that a world can have.
void BuildThemes(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
