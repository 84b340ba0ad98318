#include "content/things/FireBowl.h"

#include "content/building/Site.h"
#include "content/sounds/Sounds.h"
#include "content/things/FireSound.h"
#include "content/toolkit/Commands.h"
#include "engine/core/Runtime.h"
#include "physics/BoxCollider.h"
#include "things/modes/ParticleSystemMaxModeController.h"
#include "things/switches/EntityModeCycle.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Entities;

namespace {

// The entity's modes, which are also the number of flames of a low and a high fire.
constexpr int Low = 16;
constexpr int High = 60;

void AddFlames(SceneNode& bowl) {
    SceneNode& fire = bowl.AddChild("Fire");
    fire.Transform().SetLocalPosition({0, 0.62f, 0});
    fire.Transform().SetLocalEuler({-90, 0, 0});
    auto& flames = fire.Add<ParticleSystem>();
    ParticleSettings& settings = flames._settings;
    settings.Rate = 75;
    settings.MaximumCount = 0;
    settings.StartLifetime = {0.5f, 0.9f};
    settings.StartSpeed = {0.7f, 1.5f};
    settings.StartSize = {0.28f, 0.5f};
    settings.StartColor = Color(1, 0.62f, 0.2f, 0.8f);
    settings.EndColor = Color(0.9f, 0.2f, 0.1f, 0);
    settings.EndSize = 0.2f;
    settings.Gravity = -0.6f;
    settings.ConeAngle = 8;
    settings.ConeRadius = 0.32f;
    auto& mode = fire.Add<Behaviours::ParticleSystemMaxModeController>();
    mode._particleSystem = flames;
    mode._maxState = High;
    bowl.AddChild("Sound").Add<FireSound>()._audioData = Ref(&AssetOf(BuildCrackle));
}

}

void BuildFireBowl(SceneNode& bowl) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(bowl, "Foot", disc, Stone, {{0, 0.12f, 0}, {0.7f, 0.24f, 0.7f}});
    AddShape(bowl, "Bowl", disc, Stone, {{0, 0.34f, 0}, {1.1f, 0.22f, 1.1f}});
    AddShape(bowl, "Rim", disc, White, {{0, 0.48f, 0}, {1.3f, 0.1f, 1.3f}});
    AddShape(bowl, "Ashes", disc, {82, 72, 70}, {{0, 0.5f, 0}, {1.1f, 0.08f, 1.1f}});
    for (const float degrees : {0.0f, 60.0f, 120.0f})
        AddShape(bowl, "Log", disc, Wood, {{0, 0.6f, 0}, {0.13f, 0.85f, 0.13f}, {90, degrees, 0}});
    AsThing(bowl);
    AddFlames(bowl);

    auto& obstacle = bowl.Add<BoxCollider>();
    obstacle.SetCenter({0, 0.35f, 0});
    obstacle.SetSize({1.1f, 0.7f, 1.1f});
    bowl.Add<Behaviours::EntityBehaviour>()._id = "fire-bowl";
    auto& cycle = bowl.Add<Clickable::EntityModeCycle>();
    cycle._command = Ref(&AssetOf(BuildFireCommand));
    cycle._statesToCycle = {0, Low, High};
}

}
