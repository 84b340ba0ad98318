#pragma once

#include "avatar/assembly/Wardrobe.h"

namespace Content::Avatar {

// All kinds of bodies, and all that they can wear.
void BuildWardrobe(AvatarAssembly::Wardrobe& wardrobe);

}
