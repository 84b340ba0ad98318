/*
 * Fills a wardrobe by registering two races and then letting each group of clothes and accessories
 * add its own recipes.
 */
#include "content/avatar/Wardrobe.h"

#include "content/avatar/Body.h"
#include "content/avatar/wardrobe/Clothes.h"

namespace Content::Avatar {

void BuildWardrobe(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRace("Adam", MakeAdam);
    wardrobe.AddRace("Pip", MakePip);
    AddTops(wardrobe);
    AddTrousers(wardrobe);
    AddShoes(wardrobe);
    AddHair(wardrobe);
    AddHats(wardrobe);
    AddGlasses(wardrobe);
    AddBacks(wardrobe);
    AddNightwear(wardrobe);
}

}
