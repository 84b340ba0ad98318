#include "content/Square.h"

#include "content/Shapes.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;

namespace {

constexpr Color32 Grass(143, 182, 112);
constexpr Color32 Paving(222, 208, 186);
constexpr Color32 Stone(190, 184, 174);
constexpr Color32 Wood(140, 98, 68);
constexpr Color32 Leaves(96, 150, 92);
constexpr Color32 Water(110, 178, 205);
constexpr Color32 Glass(88, 112, 134);
constexpr Color32 White(245, 241, 232);

// Walks to and fro on the open side of the square and looks at its middle.
class Stroll final : public Component {
public:
    float _degrees = 28;
    float _seconds = 40;

    void OnStarted() override { Go(); }

    void OnFrame() override { Go(); }

private:
    void Go() {
        const auto turn = static_cast<float>(Clock::Time()) / _seconds * 360 * DegreesToRadians;
        const Vector3 eye = AngleAxis(180 + _degrees * std::sin(turn), Axis::Up) * Vector3(0, 5.5f, 17);
        Transform().SetPlacement(eye, LookRotation(Vector3(0, 1.6f, 0) - eye));
    }
};

void AddHouse(SceneNode& parent, const Place& place, const Color32& wall, const Color32& roof) {
    SceneNode& house = parent.AddChild("House");
    house.Transform().SetLocalPosition(place.Position);
    house.Transform().SetLocalEuler(place.Euler);
    const Vector3 size = place.Scale;
    AddBox(house, "Walls", wall, {{0, size.y / 2, 0}, size});
    AddBox(house, "Plinth", Stone, {{0, 0.15f, 0}, {size.x + 0.15f, 0.3f, size.z + 0.15f}});
    AddBox(house, "Roof", roof, {{0, size.y + 0.15f, 0}, {size.x + 0.6f, 0.3f, size.z + 0.6f}});
    AddBox(house, "Attic", roof, {{0, size.y + 0.5f, 0}, {size.x - 0.4f, 0.5f, size.z - 0.4f}});
    // The front looks along the house's -z.
    const float front = -size.z / 2;
    AddBox(house, "Door", Wood, {{0, 1.05f, front}, {0.9f, 1.9f, 0.12f}});
    AddBox(house, "Step", Stone, {{0, 0.1f, front - 0.3f}, {1.4f, 0.2f, 0.6f}});
    for (float height = 1.5f; height < size.y - 0.6f; height += 1.7f) {
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 middle(side * size.x * 0.32f, height, front);
            AddBox(house, "Frame", White, {middle, {0.95f, 1.05f, 0.1f}});
            AddBox(house, "Window", Glass, {middle, {0.75f, 0.85f, 0.16f}});
        }
    }
}

void AddTree(SceneNode& parent, const Vector3& position, float size) {
    SceneNode& tree = parent.AddChild("Tree");
    tree.Transform().SetLocalPosition(position);
    tree.Transform().SetLocalScale(Vector3(size));
    auto& shapes = Part<Primitives>();
    AddShape(tree, "Trunk", shapes.Cylinder(), Wood, {{0, 0.7f, 0}, {0.26f, 1.4f, 0.26f}});
    AddShape(tree, "Crown", shapes.Sphere(), Leaves, {{0, 2.1f, 0}, {1.9f, 1.8f, 1.9f}});
    AddShape(tree, "Top", shapes.Sphere(), Color32(118, 170, 104), {{0.2f, 2.95f, 0.15f}, Vector3(1.3f)});
}

void AddFountain(SceneNode& parent) {
    SceneNode& fountain = parent.AddChild("Fountain");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(fountain, "Step", disc, Stone, {{0, 0.1f, 0}, {5, 0.2f, 5}});
    AddShape(fountain, "Basin", disc, White, {{0, 0.4f, 0}, {4, 0.6f, 4}});
    AddShape(fountain, "Water", disc, Water, {{0, 0.42f, 0}, {3.6f, 0.6f, 3.6f}});
    AddShape(fountain, "Column", disc, White, {{0, 1.1f, 0}, {0.5f, 1.8f, 0.5f}});
    AddShape(fountain, "Bowl", disc, White, {{0, 1.95f, 0}, {1.7f, 0.2f, 1.7f}});
    AddShape(fountain, "Ball", Part<Primitives>().Sphere(), {232, 150, 96}, {{0, 2.4f, 0}, Vector3(0.7f)});

    SceneNode& spray = fountain.AddChild("Spray");
    spray.Transform().SetLocalPosition({0, 2.7f, 0});
    spray.Transform().SetLocalEuler({-90, 0, 0});
    ParticleSettings& drops = spray.Add<ParticleSystem>()._settings;
    drops.Rate = 120;
    drops.StartLifetime = {0.7f, 0.9f};
    drops.StartSpeed = {2.8f, 3.6f};
    drops.StartSize = {0.08f, 0.14f};
    drops.StartColor = Color(0.75f, 0.9f, 1);
    drops.Gravity = 7;
}

void AddBench(SceneNode& parent, const Place& place) {
    SceneNode& bench = parent.AddChild("Bench");
    bench.Transform().SetLocalPosition(place.Position);
    bench.Transform().SetLocalEuler(place.Euler);
    AddBox(bench, "Seat", Wood, {{0, 0.5f, 0}, {1.8f, 0.1f, 0.5f}});
    AddBox(bench, "Back", Wood, {{0, 0.85f, 0.25f}, {1.8f, 0.35f, 0.08f}, {-8, 0, 0}});
    for (const float side : {-0.75f, 0.75f})
        AddBox(bench, "Foot", Stone, {{side, 0.25f, 0}, {0.12f, 0.5f, 0.45f}});
}

}

void BuildSquare(Scene& scene) {
    SceneNode& sun = scene.Add("Sun");
    sun.Transform().SetLocalEuler({46, 38, 0});
    sun.Add<Light>();

    SceneNode& camera = scene.Add("Camera");
    camera.SetTag("MainCamera");
    camera.Add<Camera>().SetFieldOfView(48);
    camera.Add<Stroll>();

    SceneNode& square = scene.Add("Square");
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(square, "Meadow", disc, Grass, {{0, -0.5f, 0}, {120, 1, 120}});
    AddShape(square, "Paving", disc, Paving, {{0, 0.01f, 0}, {19, 0.06f, 19}});
    AddFountain(square);

    struct Front {
        float Degrees;
        Vector3 Size;
        Color32 Wall;
        Color32 Roof;
    };

    for (const Front& front : {Front{-112, {4, 4.8f, 3.6f}, {222, 164, 146}, {120, 82, 84}},
             Front{-74, {4.6f, 3.6f, 3.4f}, {196, 212, 180}, {104, 116, 96}},
             Front{-37, {4, 5.8f, 3.8f}, {232, 206, 190}, {170, 92, 84}},
             Front{0, {4.6f, 4.4f, 3.6f}, {236, 196, 150}, {186, 96, 74}},
             Front{36, {3.8f, 5.8f, 3.4f}, {176, 200, 206}, {92, 104, 122}},
             Front{75, {5, 3.6f, 3.6f}, {240, 220, 176}, {196, 118, 82}},
             Front{113, {4.2f, 4.8f, 3.6f}, {190, 190, 214}, {104, 96, 128}}}) {
        const Vector3 position = AngleAxis(front.Degrees, Axis::Up) * Vector3(0, 0, 12.5f);
        AddHouse(square, {position, front.Size, {0, front.Degrees, 0}}, front.Wall, front.Roof);
    }

    Random random(7);
    for (const float degrees : {-94.0f, -55.0f, -18.0f, 18.0f, 55.0f, 94.0f}) {
        const Vector3 way = AngleAxis(degrees, Axis::Up) * Axis::Forward;
        AddTree(square, way * random.Range(9.4f, 10.4f), random.Range(0.85f, 1.2f));
        AddTree(square, way * random.Range(19.0f, 26.0f), random.Range(1.2f, 1.9f));
    }
    for (const float degrees : {45.0f, 135.0f, 225.0f, 315.0f})
        AddBench(
            square, {AngleAxis(degrees, Axis::Up) * Vector3(0, 0.04f, 4.6f), Vector3(1), {0, degrees, 0}});

    Part<Environment>().SetFog(Color(0.85f, 0.91f, 0.95f), 30, 90);
}

}
