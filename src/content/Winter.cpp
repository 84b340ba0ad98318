#include "content/Winter.h"

#include "content/houses/Furniture.h"
#include "content/houses/Street.h"
#include "content/town/SquareHouses.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DecalProjector.h"
#include "engine/graphics/ParticleSystem.h"
#include "foundation/scene/FaceToCamera.h"
#include "physics/Physics.h"
#include "things/props/SnowController.h"

namespace Content {

using namespace Engine;

namespace {

constexpr Color LampLight(1, 0.78f, 0.45f);

Ref<Material> MakeGlow(const Color& color) {
    const auto glow = Make<Material>(Part<BuiltInShaders>().Unlit());
    glow->SetMainColor(color);
    return glow;
}

// Lets the snow go with the scene.
class Thaw final : public Component {
public:
    void OnDisabled() override { Part<ShaderGlobals>().SetFloat(ShaderPropertyId("_GlobalSnow"), 0); }
};

// Lets it snow around the camera, unless that is under a roof.
class Snowfall final : public Component {
public:
    Handle<ParticleSystem> _flakes;

    void OnLate() override {
        constexpr float Height = 8;
        const Handle<Camera> camera = Camera::Main();
        if (!camera)
            return;
        const Vector3 eye = camera->Transform().Position();
        Transform().SetPosition(eye + camera->Transform().Forward() * Vector3(8, 0, 8) + Axis::Up * Height);
        const bool isUnderRoof =
            Physics::Raycast({eye, Axis::Up}, Height, {.Layers = LayerMask::Of(WallLayer)}).has_value();
        if (isUnderRoof && _flakes->IsPlaying()) {
            _flakes->Stop();
            _flakes->Clear();
        } else if (!isUnderRoof && !_flakes->IsPlaying()) {
            _flakes->Play();
        }
    }
};

void AddSnowfall(Scene& scene) {
    SceneNode& sky = scene.Add("Snowfall");
    sky.Transform().SetLocalEuler({90, 0, 0});
    auto& flakes = sky.Add<ParticleSystem>();
    ParticleSettings& settings = flakes._settings;
    settings.Rate = 170;
    settings.MaximumCount = 1500;
    settings.StartLifetime = {7, 9};
    settings.StartSpeed = {1.1f, 1.7f};
    settings.StartSize = {0.04f, 0.1f};
    settings.StartColor = Color(0.94f, 0.96f, 1, 0.95f);
    settings.EndColor = Color(1, 1, 1, 0.8f);
    settings.ConeAngle = 9;
    settings.ConeRadius = 15;
    sky.Add<Snowfall>()._flakes = flakes;
}

// --- Lanterns ---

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

// What a street lamp at this place gives when it burns.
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
}

void AddLanterns(SceneNode& lanterns) {
    // Those of the street are there already.
    for (const Vector2& place : StreetLamps())
        AddGlow(lanterns, {place.x, 0, place.y});
    Building building(lanterns);
    const Site site(building);
    constexpr float FromMiddle = 12.2f;
    for (const float degrees : {-142.0f, -75.0f, -36.0f, 36.0f, 75.0f, 142.0f}) {
        const Vector3 place = AngleAxis(degrees, Axis::Up) * Vector3(0, 0, FromMiddle);
        AddStreetLamp(site.At(place));
        AddGlow(lanterns, place);
    }
    building.Finish();
    AddWindowLights(lanterns, MakeGlow(Color::White));
}

}

void BuildWinter(Scene& scene) {
    SceneNode& ground = scene.Add("Snow");
    ground.Add<Thaw>();
    auto& snow = ground.Add<SnowController>();
    snow._snow = true;
    snow._snowColor = {0.93f, 0.95f, 1};
    // The light's colours are those of the theme.
    snow._gradientTexture = false;
    AddLanterns(scene.Add("Lanterns"));
    AddSnowfall(scene);
}

}
