#include "content/items/PortraitStudio.h"

#include "avatar/portraits/PlayerThumbGeneratorController.h"
#include "avatar/screens/EditAvatarMovementProvider.h"
#include "content/avatar/View.h"
#include "content/toolkit/Studio.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Avatar::Screens::EditAvatarMovementProvider;
using Quenlow::Zimbary::Gameplay::PlayerThumbGenerator::PlayerThumbGeneratorController;

namespace {

constexpr Vector3 Place(200, -2000, 0);

// Adds a camera that shows `height` units of the figure around a point at the height `at`.
Camera& AddView(SceneNode& studio, std::string name, float at, float height, const Vector2Int& size) {
    Camera& camera = AddStudioCamera(studio, std::move(name));
    camera.SetTargetTexture(Make<RenderTexture>(size.x, size.y));
    const Vector3 way = glm::normalize(Vector3(0.22f, 0.06f, 1));
    camera.Transform().SetLocalPosition(Vector3(0, at, 0) + way * StudioDistance(height));
    camera.Transform().SetLocalRotation(LookRotation(-way));
    return camera;
}

}

void AddPortraitStudio(SceneNode& parent) {
    SceneNode& studio = parent.AddChild("Portrait studio");
    studio.Transform().SetLocalPosition(Place);
    studio.Add<EditAvatarMovementProvider>();
    SceneNode& figure = studio.AddChild("Figure");
    figure.SetLayer(StudioLayer);
    auto& generator = studio.Add<PlayerThumbGeneratorController>();
    generator._character = Avatar::BuildView(figure, studio, studio);
    generator._renderCamera = AddView(studio, "Portrait", 1.29f, 0.74f, {256, 256});
    generator._fullBodyCamera = AddView(studio, "Full body", 0.84f, 1.84f, {256, 512});
    generator._light = generator._renderCamera->GetInChildren<Light>();
}

}
