#include "content/hud/HealthBars.h"

#include "content/avatar/OverHead.h"
#include "engine/core/Runtime.h"
#include "foundation/scene/FaceToCamera.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Shooter::HUD::HealthBar;
using Quenlow::Zimbary::Gameplay::Utils::Behaviours::FaceToCamera;

namespace {

struct Pixels {
    // White sprites, one unit wide, with their pivots in the middle and at the left.
    const Ref<Sprite> Centered = Make(0.5f);
    const Ref<Sprite> LeftAligned = Make(0);

private:
    static Ref<Sprite> Make(float pivot) {
        return Engine::Make<Sprite>(
            Engine::Make<Texture>(Image(1, 1, Color32(255, 255, 255))), Vector2(pivot, 0.5f), 1);
    }
};

SpriteRenderer& AddStrip(SceneNode& node, const Ref<Sprite>& picture, const Color& color) {
    auto& strip = node.Add<SpriteRenderer>();
    strip.SetSprite(picture);
    strip.SetColor(color);
    // The plates of name and role overlap it when the camera looks down or up.
    strip.SetSortOrder(1);
    return strip;
}

}

HealthBar& AddHealthBar(SceneNode& parent, float height) {
    SceneNode& node = parent.AddChild("HealthBar");
    node.Transform().SetLocalPosition({0, height, 0});
    // The frame is on the object that turns, since only visible objects turn towards the camera. It is light,
    // because most fights are by night.
    AddStrip(node, Part<Pixels>().Centered, {0.95f, 0.93f, 0.88f, 0.8f}).SetSize(Vector2(1.06f, 0.12f));
    node.Add<FaceToCamera>();
    // Beside a name, it shrinks with the name.
    if (!parent.GetInParents<Avatar::NearLimit>())
        node.Add<Avatar::NearLimit>();
    auto& bar = node.Add<HealthBar>();
    SceneNode& empty = node.AddChild("Empty");
    empty.Transform().SetLocalPosition({0, 0, -0.005f});
    SpriteRenderer& trough = AddStrip(empty, Part<Pixels>().Centered, {0.16f, 0.14f, 0.2f});
    SceneNode& health = node.AddChild("Health");
    health.Transform().SetLocalPosition({-0.5f, 0, -0.01f});
    bar._renderer = AddStrip(health, Part<Pixels>().LeftAligned, {0.5f, 0.84f, 0.62f});
    bar.SetHealth(1);
    trough.SetSize(bar._renderer->Size());
    node.SetActive(false);
    return bar;
}

}
