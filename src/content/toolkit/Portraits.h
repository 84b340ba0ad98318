#pragma once

#include "avatar/portraits/PlayerThumbnail.h"

namespace Content {

// A player's portrait on a plate, with this many units from side to side.
Quenlow::Zimbary::Gameplay::PlayerThumbGenerator::PlayerThumbnail& AddPortrait(
    Engine::SceneNode& parent, float size);

}
