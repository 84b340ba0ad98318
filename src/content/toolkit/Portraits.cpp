#include "content/toolkit/Portraits.h"

#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::PlayerThumbGenerator::PlayerThumbnail;

PlayerThumbnail& AddPortrait(SceneNode& parent, float size) {
    UiImage& plate = AddPlate(parent, "Portrait", Color32(176, 208, 200));
    // The minimum size keeps a long name beside the portrait from squeezing it.
    plate.Node().Add<LayoutElement>().SetMinimumSize(Vector2(size));
    auto& picture = AddWidget<UiImage>(plate.Node(), "Picture");
    picture.Rectangle().Fill();
    picture.SetPreservesAspect(true);
    picture.SetTakesPointer(false);
    picture.SetEnabled(false);
    auto& thumbnail = plate.Node().Add<PlayerThumbnail>();
    thumbnail._image = picture;
    return thumbnail;
}

}
