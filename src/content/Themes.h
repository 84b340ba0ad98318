#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The light under a theme's sky.
struct Daylight {
    // Where the sun's light goes.
    Engine::Vector3 SunEuler;
    Engine::Color Sun;
    // What comes from above, and back from the ground.
    Engine::Color Sky;
    Engine::Color Ground;
    // Of what is far away, as the sky at the horizon.
    Engine::Color Haze;
};

// The town's own, if there is no such theme.
Daylight DaylightOf(int theme);

// The looks that the world can have.
void BuildThemes(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
