#pragma once

#include "avatar/assembly/Wardrobe.h"

// What people wear, by the slots of the wardrobe.
namespace Content::Avatar {

void AddTops(AvatarAssembly::Wardrobe& wardrobe);
void AddTrousers(AvatarAssembly::Wardrobe& wardrobe);
void AddShoes(AvatarAssembly::Wardrobe& wardrobe);
void AddHair(AvatarAssembly::Wardrobe& wardrobe);
void AddHats(AvatarAssembly::Wardrobe& wardrobe);
void AddGlasses(AvatarAssembly::Wardrobe& wardrobe);
void AddBacks(AvatarAssembly::Wardrobe& wardrobe);
// Of those who walk in their sleep.
void AddNightwear(AvatarAssembly::Wardrobe& wardrobe);

}
