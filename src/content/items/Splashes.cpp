#include "content/items/Splashes.h"

#include "activities/shooter/weapons/ExplosiveProjectile.h"
#include "audio/AudioService.h"
#include "content/building/Site.h"
#include "content/sounds/Splashes.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/scene/Template.h"
#include "engine/values/Random.h"
#include "physics/SphereCollider.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Shooter::Weapon::ExplosionParticle;
using Quenlow::Zimbary::Gameplay::Shooter::Weapon::ExplosiveProjectile;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

constexpr Color Spray(0.78f, 0.93f, 1, 0.9f);
// The skin of a water balloon.
constexpr Color32 Rubber(248, 208, 84);

// The material of a soap bubble: a thin skin with a highlight at the upper left.
struct Bubble {
    static constexpr int Side = 64;

    Bubble() {
        Image image(Side, Side);
        for (int y = 0; y < Side; ++y) {
            for (int x = 0; x < Side; ++x) {
                const Vector2 place = (Vector2(x, y) + 0.5f) / (Side / 2.0f) - 1.0f;
                const float distance = Length(place);
                const float edge = glm::smoothstep(1.0f, 0.94f, distance);
                const float skin = 0.12f + 0.6f * glm::smoothstep(0.55f, 0.96f, distance);
                const float shine = glm::smoothstep(0.24f, 0.1f, Length(place - Vector2(-0.38f, 0.42f)));
                // The tint changes around the bubble.
                const float angle = std::atan2(place.y, place.x);
                const Color tint(0.86f + 0.14f * std::sin(angle), 0.86f + 0.12f * std::sin(angle + 2.1f), 1);
                image.At(x, y) = Lerp(tint, Color::White, shine).WithAlpha(edge * std::max(skin, shine));
            }
        }
        Look->SetMainTexture(Make<Texture>(std::move(image)));
        Look->SetBlending(Blending::Transparent);
    }

    const Ref<Material> Look = Make<Material>(Part<BuiltInShaders>().Unlit());
};

// The material of a spray: many drops in one sprite.
struct Shower {
    static constexpr int Side = 64;

    Shower() {
        Image image(Side, Side);
        Random random(4);
        std::vector<Vector3> drops;
        for (int i = 0; i < 22; ++i)
            drops.emplace_back(random.InsideUnitCircle() * 0.82f, random.Range(0.05f, 0.16f));
        for (int y = 0; y < Side; ++y) {
            for (int x = 0; x < Side; ++x) {
                const Vector2 place = (Vector2(x, y) + 0.5f) / (Side / 2.0f) - 1.0f;
                float alpha = 0;
                for (const Vector3& drop : drops)
                    alpha = std::max(
                        alpha, glm::smoothstep(drop.z, drop.z * 0.6f, Length(place - Vector2(drop))));
                image.At(x, y) = Color::White.WithAlpha(alpha);
            }
        }
        Look->SetMainTexture(Make<Texture>(std::move(image)));
        Look->SetBlending(Blending::Transparent);
    }

    const Ref<Material> Look = Make<Material>(Part<BuiltInShaders>().Unlit());
};

ParticleSystem& AddDrops(SceneNode& parent, std::string name, const ParticleSettings& settings) {
    auto& drops = parent.AddChild(std::move(name)).Add<ParticleSystem>();
    drops._settings = settings;
    return drops;
}

// Settings of a single burst of particles that is played on demand.
ParticleSettings BurstOf(int count) {
    ParticleSettings burst;
    burst.PlaysByItself = false;
    burst.IsLooping = false;
    burst.Duration = 0.1f;
    burst.Rate = 0;
    burst.Burst = count;
    return burst;
}

// Plays the sound of a splash one frame after the object is enabled, when it has been moved to its place.
class Splash final : public Component {
public:
    void OnEnabled() override { _isDue = true; }

    void OnFrame() override {
        if (std::exchange(_isDue, false))
            ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
                AssetOf(BuildSplash), Transform());
    }

private:
    bool _isDue = false;
};

// Deactivates its object when all its particles have gone.
class Fleeting final : public Component {
public:
    void OnFrame() override {
        if (!Get<ParticleSystem>()->IsAlive())
            Node().SetActive(false);
    }
};

// The burst of a water balloon. It reaches one unit far, and grows with its object's scale.
void BuildBurst(SceneNode& root) {
    auto& burst = root.Add<ExplosionParticle>();
    root.Add<Splash>();
    SceneNode& up = root.AddChild("Up");
    up.Transform().SetLocalPosition({0, 0.06f, 0});
    up.Transform().SetLocalEuler({-90, 0, 0});

    ParticleSettings drops = BurstOf(46);
    drops.StartLifetime = {0.5f, 0.95f};
    drops.StartSpeed = {0.7f, 1.9f};
    drops.StartSize = {0.03f, 0.075f};
    drops.StartColor = Spray;
    drops.EndColor = Color(1, 1, 1, 0.5f);
    drops.EndSize = 0.5f;
    drops.Gravity = 12;
    drops.ConeAngle = 70;
    drops.ConeRadius = 0.08f;
    burst._sparks = AddDrops(up, "Drops", drops);

    // Shreds of the balloon, which start with the drops.
    ParticleSettings shreds = BurstOf(14);
    shreds.StartLifetime = {0.7f, 1};
    shreds.StartSpeed = {0.9f, 2};
    shreds.StartSize = {0.035f, 0.06f};
    shreds.StartColor = Color(Rubber);
    shreds.EndColor = Color(1, 1, 1, 0.8f);
    shreds.Gravity = 9;
    shreds.ConeAngle = 75;
    AddDrops(burst._sparks->Node(), "Shreds", shreds);

    ParticleSettings flash = BurstOf(3);
    flash.StartLifetime = {0.14f, 0.22f};
    flash.StartSpeed = 0;
    flash.StartSize = {0.3f, 0.42f};
    flash.StartColor = Color(1, 1, 1, 0.8f);
    flash.EndSize = 1.7f;
    burst._flash = AddDrops(up, "Flash", flash);

    ParticleSettings sheets = BurstOf(30);
    sheets.StartLifetime = {0.5f, 0.9f};
    sheets.StartSpeed = {0.5f, 1.4f};
    sheets.StartSize = {0.18f, 0.36f};
    sheets.StartRotation = {0, 360};
    sheets.StartColor = Color(0.66f, 0.87f, 1, 0.95f);
    sheets.EndColor = Color(1, 1, 1, 0.45f);
    sheets.EndSize = 1.5f;
    sheets.Gravity = 8;
    sheets.ConeAngle = 62;
    sheets.ConeRadius = 0.08f;
    burst._fire = AddDrops(up, "Sheets", sheets);
    burst._fire->SetSharedMaterial(Part<Shower>().Look);

    ParticleSettings mist = BurstOf(12);
    mist.StartLifetime = {0.6f, 0.95f};
    mist.StartSpeed = {0.15f, 0.5f};
    mist.StartSize = {0.16f, 0.3f};
    mist.StartColor = Color(0.9f, 0.96f, 1, 0.3f);
    mist.EndSize = 1.5f;
    mist.ConeAngle = 80;
    mist.ConeRadius = 0.2f;
    burst._smoke = AddDrops(up, "Mist", mist);
}

}

void BuildJet(SceneNode& trail) {
    auto& jet = trail.Add<TrailRenderer>();
    jet._time = 0.22f;
    jet._startWidth = 0.085f;
    jet._endWidth = 0.03f;
    jet._startColor = Spray;
    jet._endColor = Color(0.5f, 0.8f, 1, 0);
    ParticleSettings drops;
    drops.Rate = 150;
    drops.MaximumCount = 120;
    drops.StartLifetime = {0.15f, 0.4f};
    drops.StartSpeed = {0.6f, 2.4f};
    drops.StartSize = {0.035f, 0.09f};
    drops.StartColor = Spray;
    drops.EndSize = 0.5f;
    drops.Gravity = 9;
    drops.ConeAngle = 80;
    drops.ConeRadius = 0.04f;
    AddDrops(trail, "Drops", drops).Transform().SetLocalEuler({-90, 0, 0});
}

void BuildBubbles(SceneNode& trail) {
    auto& breath = trail.Add<TrailRenderer>();
    breath._time = 0.3f;
    breath._startWidth = 0.16f;
    breath._endWidth = 0.3f;
    breath._startColor = Color(1, 0.9f, 1, 0.14f);
    ParticleSettings bubbles;
    bubbles.Rate = 60;
    bubbles.MaximumCount = 60;
    bubbles.StartLifetime = {0.3f, 0.7f};
    bubbles.StartSpeed = {0.2f, 0.9f};
    bubbles.StartSize = {0.06f, 0.22f};
    bubbles.EndColor = Color(1, 1, 1, 0.6f);
    bubbles.EndSize = 1.25f;
    bubbles.Gravity = -0.8f;
    bubbles.ConeAngle = 80;
    bubbles.ConeRadius = 0.1f;
    ParticleSystem& drawn = AddDrops(trail, "Bubbles", bubbles);
    drawn.Transform().SetLocalEuler({-90, 0, 0});
    drawn.SetSharedMaterial(Part<Bubble>().Look);
}

ParticleSystem& AddPellets(SceneNode& node) {
    auto& drops = node.Add<ParticleSystem>();
    ParticleSettings& settings = drops._settings;
    settings.PlaysByItself = false;
    settings.StartSpeed = {15, 24};
    settings.StartSize = {0.45f, 0.7f};
    settings.StartRotation = {0, 360};
    settings.StartColor = Spray;
    settings.EndColor = Color(0.8f, 0.95f, 1, 0.3f);
    settings.EndSize = 2.4f;
    settings.ConeRadius = 0.1f;
    drops.SetSharedMaterial(Part<Shower>().Look);
    return drops;
}

void BuildWaterBalloon(SceneNode& balloon) {
    constexpr float Radius = 0.13f;
    auto& projectile = balloon.Add<ExplosiveProjectile>();
    projectile._speed = 19;
    projectile._explosionRange = 4;
    projectile._explosionEffect = TemplateOf<ExplosionParticle>(BuildBurst);
    SceneNode& skin = balloon.AddChild("Balloon");
    projectile._projectile = skin;
    Building building(skin);
    const Site site(building);
    site.Ellipsoid(Rubber, {Radius, Radius * 1.12f, Radius});
    site.At({0, -Radius * 1.12f, 0}).Cylinder(Rubber, 0.03f, -0.03f, 0.01f, 0.008f, 8);
    site.At({-0.045f, 0.06f, 0.095f}).Ellipsoid(White, {0.02f, 0.03f, 0.012f}, 8);
    building.Finish();
    projectile._rigidbody = balloon.Add<Rigidbody>();
    projectile._rigidbody->SetGravity(false);
    auto& shape = balloon.Add<SphereCollider>();
    shape.SetRadius(Radius);
    projectile._collider = shape;
}

SceneNode& AddCoatSplash(SceneNode& player) {
    ParticleSettings drops = BurstOf(30);
    drops.PlaysByItself = true;
    drops.StartLifetime = {0.3f, 0.6f};
    drops.StartSpeed = {1, 3};
    drops.StartSize = {0.04f, 0.1f};
    drops.StartColor = Spray;
    drops.EndSize = 0.5f;
    drops.Gravity = 9;
    drops.ConeAngle = 75;
    drops.ConeRadius = 0.25f;
    SceneNode& rain = AddDrops(player, "Rain off the coat", drops).Node();
    rain.SetActive(false);
    rain.Transform().SetLocalPosition({0, 1.1f, 0});
    rain.Transform().SetLocalEuler({-90, 0, 0});
    rain.Add<Fleeting>();
    return rain;
}

}
