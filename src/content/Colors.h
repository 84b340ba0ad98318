#pragma once

#include "foundation/scene/ColorPalette.h"

namespace Content {

// A colour that shows how a player or character relates to the local player: "Friend", "Local" (the player
// himself), "LocalName" (the same for texts), "Other" or "Enemy".
Quenlow::Zimbary::Gameplay::Utils::ColorPalette::Reference PaletteColor(std::string name);

}
