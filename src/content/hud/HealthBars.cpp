#include "content/hud/HealthBars.h"

#include "engine/core/Runtime.h"
#include "foundation/scene/FaceToCamera.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Shooter::HUD::HealthBar;
using Quenlow::Zimbary::Gameplay::Utils::Behaviours::FaceToCamera;

namespace {

struct Pixel {
    // A white sprite, one unit wide, with its pivot at the left.
    const Ref<Sprite> Picture =
        Make<Sprite>(Make<Texture>(Image(1, 1, Color32(255, 255, 255))), Vector2(0, 0.5f), 1);
};

SpriteRenderer& AddStrip(SceneNode& bar, std::string name, const Color& color, const Vector3& place) {
    auto& strip = bar.AddChild(std::move(name)).Add<SpriteRenderer>();
    strip.Transform().SetLocalPosition(place);
    strip.SetSprite(Part<Pixel>().Picture);
    strip.SetColor(color);
    return strip;
}

}

HealthBar& AddHealthBar(SceneNode& parent, float height) {
    SceneNode& node = parent.AddChild("HealthBar");
    node.Transform().SetLocalPosition({0, height, 0});
    node.Add<FaceToCamera>();
    AddStrip(node, "Frame", {0.16f, 0.14f, 0.2f, 0.8f}, {-0.53f, 0, 0}).SetSize(Vector2(1.06f, 0.12f));
    auto& bar = node.Add<HealthBar>();
    bar._renderer = AddStrip(node, "Health", {0.5f, 0.84f, 0.62f}, {-0.5f, 0, -0.01f});
    bar.SetHealth(1);
    node.SetActive(false);
    return bar;
}

}
