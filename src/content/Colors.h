#pragma once

#include "foundation/scene/ColorPalette.h"

namespace Content {

// A colour by which one sees how somebody stands to the player: "Friend", "Local" for himself, "Other", and
// "Enemy" for one who attacks.
Quenlow::Zimbary::Gameplay::Utils::ColorPalette::Reference PaletteColor(std::string name);

}
