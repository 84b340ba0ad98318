#include "content/Winter.h"

#include "content/building/Site.h"
#include "content/things/Absence.h"
#include "content/town/Lanterns.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/ParticleSystem.h"
#include "physics/Physics.h"
#include "things/props/SnowController.h"

namespace Content {

using namespace Engine;

namespace {

// Removes the global snow when the scene is left.
class Thaw final : public Component {
public:
    void OnDisabled() override { Part<ShaderGlobals>().SetFloat(ShaderPropertyId("_GlobalSnow"), 0); }
};

// The radius of the disc over the view from which the flakes fall.
constexpr float SkyRadius = 15;

// Keeps the snowfall around the camera. While the camera is under a roof or looks into a house from behind a
// wall, the flakes stay where they are, unseen, so that they are there at once when it is outdoors again.
class Snowfall final : public Component {
public:
    Handle<ParticleSystem> _flakes;

    void OnLate() override {
        constexpr float Height = 8;
        const Handle<Camera> camera = Camera::Main();
        if (!camera)
            return;
        const Vector3 eye = camera->Transform().Position();
        MoveTo(eye + camera->Transform().Forward() * Vector3(8, 0, 8) + Axis::Up * Height);
        const auto view = camera->Get<ClearView>();
        // A house that is left out has no roof either.
        const auto isShown = [&](const Collider& roof) { return !view || view->RestOf(roof) > 0.5f; };
        const CastFilter roofs{.Layers = LayerMask::Of(WallLayer), .Accepts = isShown};
        const bool isIndoors =
            (view && view->_openHouse) || Physics::Raycast({eye, Axis::Up}, Height, roofs).has_value();
        _flakes->SetEnabled(!isIndoors);
    }

private:
    // New flakes fall too slowly to keep up with a car, so those that it leaves behind come down before it.
    void MoveTo(const Vector3& sky) {
        // They drift a little off the disc.
        constexpr float Reach = SkyRadius + 2.5f;
        const Vector3 old = Transform().Position();
        std::vector<Particle> flakes = _flakes->Particles();
        for (Particle& flake : flakes) {
            Vector3& place = flake.Position;
            if (Length((place - sky) * Vector3(1, 0, 1)) > Reach)
                place = {old.x + sky.x - place.x, place.y + sky.y - old.y, old.z + sky.z - place.z};
        }
        _flakes->SetParticles(std::move(flakes));
        Transform().SetPosition(sky);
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
    settings.ConeRadius = SkyRadius;
    sky.Add<Snowfall>()._flakes = flakes;
}

}

void BuildWinter(Scene& scene) {
    SceneNode& ground = scene.Add("Snow");
    ground.Add<Thaw>();
    auto& snow = ground.Add<SnowController>();
    snow._snow = true;
    snow._snowColor = {0.93f, 0.95f, 1};
    // The theme sets the light's colours.
    snow._gradientTexture = false;
    AddLanterns(scene.Add("Lanterns"));
    // The birds are in the south.
    scene.Add("Absence").Add<Absence>()._names = {"Birds"};
    AddSnowfall(scene);
}

}
