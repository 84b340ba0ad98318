#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

Recipe MakeTee() {
    const Shirt shirt;
    Form form = Sew(shirt, Dye::Coral);
    return {{MakePiece(form)}, HiddenBy(shirt)};
}

Recipe MakeStripedShirt() {
    const Shirt shirt{.Thickness = 0.032f, .Sleeves = 0.53f};
    Form form = Sew(shirt, Dye::Cream);
    const auto place = [](const Vector3& point) {
        return BesideTrunk(point) < 0 ? AlongArm(point) + 0.03f : 1.45f - point.y;
    };
    form = Striped(std::move(form), place, 0.11f, 0.045f, Dye::Denim);
    return {{MakePiece(form)}, HiddenBy(shirt)};
}

}

void AddTops(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Tee", MakeTee);
    wardrobe.AddRecipe("StripedShirt", MakeStripedShirt);
}

}
