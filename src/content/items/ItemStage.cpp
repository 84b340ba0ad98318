#include "content/items/ItemStage.h"

#include "avatar/screens/EditAvatarMovementProvider.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/View.h"
#include "content/items/AvatarItems.h"
#include "content/toolkit/Studio.h"

namespace Content {

using namespace Engine;
using Content::Avatar::Bone;
using Quenlow::Zimbary::ThumbnailCameraPositionConfig;
using Quenlow::Zimbary::ThumbnailGeneratorConfig;
namespace Tools = Quenlow::Zimbary::Tech::ThumbnailGenerator;

namespace {

// Describes a camera that looks at a point near a bone from a direction, from so far away that `height` world
// units fill its picture.
ThumbnailCameraPositionConfig Framing(
    const char* slot, Bone bone, const Vector3& middle, float height, const Vector3& from) {
    const float distance = StudioDistance(height);
    return {slot, std::string(NameOf(bone)), middle / distance + glm::normalize(from), middle, distance};
}

void BuildFramings(ThumbnailGeneratorConfig& config) {
    const Vector3 front(0.35f, 0.12f, 1);
    config._configs = {Framing("Hair", Bone::Head, {0, 0.23f, 0}, 0.68f, front),
        Framing("Hat", Bone::Head, {0, 0.3f, 0}, 0.76f, front),
        Framing("Glasses", Bone::Head, {0, 0.17f, 0.27f}, 0.5f, {0.25f, 0.05f, 1}),
        Framing("Top", Bone::Chest, {0, -0.03f, 0}, 0.58f, front),
        Framing("Legs", Bone::Hips, {0, -0.29f, 0}, 0.84f, front),
        Framing("Shoes", Bone::Hips, {0, -0.56f, 0.03f}, 0.4f, {0.7f, 0.4f, 1}),
        Framing("Back", Bone::Chest, {0, 0, -0.1f}, 0.95f, {-0.6f, 0.2f, -1}),
        Framing("Apron", Bone::Hips, {0, 0.1f, 0}, 0.8f, front)};
}

}

Tools::ItemStage& BuildItemStage(SceneNode& root) {
    Part<Layers>().SetName(StudioLayer, std::string(Tools::ItemStage::LayerName));
    root.Add<Quenlow::Zimbary::Gameplay::Avatar::Screens::EditAvatarMovementProvider>();
    SceneNode& figure = root.AddChild("Figure");
    figure.SetLayer(StudioLayer);
    Camera& camera = AddStudioCamera(root, "Camera");

    auto& stage = root.Add<Tools::ItemStage>();
    stage._character = Avatar::BuildView(figure, root, root);
    stage._outfit = DefaultOutfit();
    stage._config = AssetOf(BuildFramings);
    stage._renderCam = camera.Transform();
    const auto seen = [](const Vector3& from) { return Framing("", Bone::Hips, Vector3(0), 0.94f, from); };
    stage._vehicleCameraConfig = seen({0.8f, 0.4f, 1});
    // The front of a house is at -z.
    stage._houseCameraConfig = seen({-0.6f, 0.35f, -1});
    stage._holdablesCameraConfig = seen({0.3f, 0.25f, 1});
    stage._gesturesCameraConfig = Framing("", Bone::Hips, {0, 0.8f, 0}, 1.66f, {0.3f, 0.1f, 1});
    return stage;
}

}
