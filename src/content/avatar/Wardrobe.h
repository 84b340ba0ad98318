#pragma once

#include "avatar/assembly/Wardrobe.h"

namespace Content::Avatar {

// Registers all races and all recipes for hair, clothes and accessories.
void BuildWardrobe(AvatarAssembly::Wardrobe& wardrobe);

}
