#include "content/town/Lanterns.h"

#include "content/building/Furniture.h"
#include "content/houses/Street.h"
#include "content/town/Garden.h"
#include "content/town/SquareHouses.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/DecalProjector.h"
#include "foundation/scene/FaceToCamera.h"

namespace Content {

using namespace Engine;

namespace {

constexpr Color LampLight(1, 0.78f, 0.45f);

Ref<Material> MakeGlow(const Color& color) {
    const auto glow = Make<Material>(Part<BuiltInShaders>().Unlit());
    glow->SetMainColor(color);
    return glow;
}

Ref<Sprite> DrawHalo() {
    constexpr int Side = 64;
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const Vector2 place = (Vector2(x, y) + 0.5f) / (Side / 2.0f) - 1.0f;
            const float strength = Clamp01(1 - glm::length(place));
            image.At(x, y) = Color(1, 1, 1, strength * strength);
        }
    }
    return Make<Sprite>(Make<Texture>(std::move(image)), Sprite::Center, Side);
}

struct LampGlow {
    const Ref<Sprite> Halo = DrawHalo();
    const Ref<Material> Glass = MakeGlow({1, 0.9f, 0.66f});
    const Ref<Material> Pool = MakePool();

    static Ref<Material> MakePool() {
        const auto pool = Make<Material>(Part<BuiltInShaders>().Spot());
        pool->SetMainColor(LampLight.WithAlpha(0.4f));
        return pool;
    }
};

// Adds the glow of a burning street lamp: its glass, a halo, and a pool of light on the ground.
void AddGlow(SceneNode& lamps, const Vector3& position) {
    constexpr float Height = 3.12f;
    const auto& glow = Part<LampGlow>();
    SceneNode& lamp = lamps.AddChild("Glow");
    lamp.Transform().SetLocalPosition(position);
    SceneNode& glass = AddShape(
        lamp, "Glass", Part<Primitives>().Cylinder(), White, {{0, Height, 0}, {0.36f, 0.34f, 0.36f}});
    glass.Require<MeshRenderer>().SetSharedMaterial(glow.Glass);
    glass.Require<MeshRenderer>().SetCastsShadows(false);

    SceneNode& halo = lamp.AddChild("Halo");
    halo.Transform().SetLocalPosition({0, Height, 0});
    auto& light = halo.Add<SpriteRenderer>();
    light.SetSprite(glow.Halo);
    light.SetSize(Vector2(2.6f));
    light.SetColor(LampLight.WithAlpha(0.55f));
    halo.Add<Quenlow::Zimbary::Gameplay::Utils::Behaviours::FaceToCamera>();

    auto& pool = lamp.AddChild("Pool").Add<DecalProjector>();
    pool._size = {8, 1.2f, 8};
    pool.SetSharedMaterial(glow.Pool);
    // The glow goes with its lamp where the camera leaves that out.
    AsThing(lamp, Noticed::ByColliders);
}

}

void AddLanterns(SceneNode& lanterns) {
    // The lamps of the street and the pond exist already and only need their glow.
    for (const Vector2& place : StreetLamps())
        AddGlow(lanterns, {place.x, 0, place.y});
    AddGlow(lanterns, PondLamp);
    Building building(lanterns);
    const Site site(building);
    constexpr float FromMiddle = 12.2f;
    // The café stands between the last two.
    for (const float degrees : {-142.0f, -75.0f, -36.0f, 36.0f, 142.0f}) {
        const Vector3 place = AngleAxis(degrees, Axis::Up) * Vector3(0, 0, FromMiddle);
        AddStreetLamp(site.At(place));
        AddGlow(lanterns, place);
    }
    building.Finish();
    AddWindowLights(lanterns, MakeGlow(Color::White));
}

}
