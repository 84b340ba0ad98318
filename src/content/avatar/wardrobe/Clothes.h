#pragma once

#include "avatar/assembly/Wardrobe.h"

// The recipes for hair, clothes and accessories, grouped by the wardrobe slots that they fit.
namespace Content::Avatar {

void AddTops(AvatarAssembly::Wardrobe& wardrobe);
void AddTrousers(AvatarAssembly::Wardrobe& wardrobe);
void AddShoes(AvatarAssembly::Wardrobe& wardrobe);
void AddHair(AvatarAssembly::Wardrobe& wardrobe);
void AddHats(AvatarAssembly::Wardrobe& wardrobe);
void AddGlasses(AvatarAssembly::Wardrobe& wardrobe);
void AddBacks(AvatarAssembly::Wardrobe& wardrobe);
// Pyjamas and a pillow, worn by sleepwalkers.
void AddNightwear(AvatarAssembly::Wardrobe& wardrobe);

}
