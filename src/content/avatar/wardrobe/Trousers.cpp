#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

Recipe MakeJeans() {
    const Trousers trousers;
    Form form = Sew(trousers, Dye::Denim);
    return {{MakePiece(form)}, HiddenBy(trousers)};
}

Recipe MakeShorts() {
    const Trousers trousers{.Thickness = 0.03f, .Hem = 0.55f, .HemWidth = 0.02f};
    Form form = Sew(trousers, Dye::Sand);
    return {{MakePiece(form)}, HiddenBy(trousers)};
}

}

void AddTrousers(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Jeans", MakeJeans);
    wardrobe.AddRecipe("Shorts", MakeShorts);
}

}
