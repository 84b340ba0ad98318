#pragma once

#include "avatar/portraits/PlayerThumbnail.h"

namespace Content {

// Adds a player's portrait on a square plate with sides of this length.
Quenlow::Zimbary::Gameplay::PlayerThumbGenerator::PlayerThumbnail& AddPortrait(
    Engine::SceneNode& parent, float size);

}
