#include "content/bus/BusStops.h"

#include "activities/zones/ZoneIdentifier.h"
#include "content/building/Furniture.h"
#include "content/building/Walls.h"
#include "content/toolkit/Look.h"
#include "engine/values/Random.h"
#include "physics/BoxCollider.h"
#include "player/spawning/SpawnPoint.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Content {

using namespace Engine;
using namespace Tone;
using Quenlow::Zimbary::Gameplay::Entities::Behaviours::EntityBehaviour;
using Quenlow::Zimbary::Gameplay::Player::SpawnPoint;
using Quenlow::Zimbary::Tools::ZoneIdentifier;

namespace {

struct Stop {
    // The id of the entity where passengers arrive.
    const char* Id;
    // Position and rotation of the stop: the middle of the bus's side with the door, which faces the object's
    // -z.
    Vector3 Position;
    float Degrees;
    // Number of paving slabs that lead to the stop.
    int Slabs;
};

constexpr std::array Stops = {
    Stop{"bus-square", {20.5f, 0, -14.3f}, 125, 8}, Stop{"bus-street", {10, 0, 82.5f}, 0, 0}};

constexpr float HalfLength = 3.1f;
constexpr float Width = 2.15f;
constexpr float Floor = 0.26f;
constexpr float Sill = 1.3f;
constexpr float Eaves = 2.36f;
// Start and end of the doorway along the side.
constexpr float DoorStart = 0.75f;
constexpr float DoorEnd = 1.95f;
constexpr Color32 Paintwork(214, 106, 74);
constexpr Color32 Cream(246, 238, 220);
constexpr Color32 Tyre(58, 54, 60);
constexpr Color32 Tarmac(122, 118, 126);

void AddWheel(const Site& site) {
    const Site wheel = site.Tilted({90, 0, 0});
    wheel.Cylinder(Tyre, 0.42f, -0.13f, 0.13f, 0.04f, 24).Cylinder(Cream, 0.22f, -0.15f, 0.15f, 0.03f, 18);
    wheel.Cylinder(Paintwork, 0.07f, -0.17f, 0.17f, 0.02f, 10);
}

void AddSeatRow(const Site& site) {
    site.Box(Sage, {-0.22f, 0.36f, -0.42f}, {0.22f, 0.46f, 0.42f}, 0.04f)
        .Box(Sage, {-0.26f, 0.4f, -0.42f}, {-0.14f, 1.02f, 0.42f}, 0.05f)
        .Box(Coal, {-0.1f, 0, -0.06f}, {0.1f, 0.38f, 0.06f}, 0.02f);
}

// Adds the bus, which looks along +x with open doors.
void AddBody(const Site& site) {
    const auto addPanel = [&](const Vector3& from, const Vector3& to) {
        site.Box(Paintwork, from, {to.x, Sill - 0.14f, to.z}, 0.05f)
            .Box(Cream, {from.x + 0.01f, Sill - 0.18f, from.z + 0.01f}, {to.x - 0.01f, Sill, to.z - 0.01f},
                0.03f)
            .Solid(from, {to.x, Eaves, to.z}, WallLayer);
    };
    addPanel({-HalfLength, 0.3f, 0}, {DoorStart, 0, 0.1f});
    addPanel({DoorEnd, 0.3f, 0}, {HalfLength, 0, 0.1f});
    addPanel({-HalfLength, 0.3f, Width - 0.1f}, {HalfLength, 0, Width});
    addPanel({-HalfLength - 0.04f, 0.3f, 0.02f}, {-HalfLength + 0.1f, 0, Width - 0.02f});
    addPanel({HalfLength - 0.1f, 0.3f, 0.02f}, {HalfLength + 0.06f, 0, Width - 0.02f});

    // Pillars between the panes, and the roof.
    for (const float x :
        {-HalfLength + 0.05f, -1.7f, -0.45f, DoorStart - 0.05f, DoorEnd + 0.05f, HalfLength - 0.05f}) {
        for (const float z : {0.05f, Width - 0.05f})
            site.Box(
                Cream, {x - 0.06f, Sill - 0.05f, z - 0.05f}, {x + 0.06f, Eaves + 0.05f, z + 0.05f}, 0.02f);
    }
    site.Box(Cream, {-HalfLength - 0.03f, Eaves, -0.02f}, {HalfLength + 0.05f, Eaves + 0.4f, Width + 0.02f},
            0.18f)
        .Box(Paintwork, {-HalfLength + 0.3f, Eaves + 0.34f, 0.25f},
            {HalfLength - 0.3f, Eaves + 0.44f, Width - 0.25f}, 0.05f);
    for (const float z : {0.05f, Width - 0.05f}) {
        site.Panes().Sheet(
            {-HalfLength, Sill, z}, {DoorStart + HalfLength, 0, 0}, {0, Eaves - Sill, 0}, White);
        site.Panes().Sheet({DoorEnd, Sill, z}, {HalfLength - DoorEnd, 0, 0}, {0, Eaves - Sill, 0}, White);
    }
    for (const float x : {-HalfLength, HalfLength})
        site.Panes().Sheet({x, Sill, 0.05f}, {0, 0, Width - 0.1f}, {0, Eaves - Sill, 0}, White);

    // The leaves of the door, folded to both sides. They open inwards: outside, the camera would leave out
    // the whole bus as soon as somebody leans on it.
    for (const float x : {DoorStart + 0.02f, DoorEnd - 0.02f})
        site.Box(Cream, {x - 0.03f, Floor, 0.06f}, {x + 0.03f, Eaves - 0.05f, 0.44f}, 0.02f)
            .Box(Glass, {x - 0.035f, 1, 0.12f}, {x + 0.035f, Eaves - 0.15f, 0.39f}, 0.01f);
    // A pole to hold on to, beside the way in: whoever can't ride during a round still walks in.
    site.At({DoorStart - 0.3f, 0, 0.5f}).Cylinder(Mustard, 0.025f, Floor, Eaves, 0.01f, 10);
    for (const float x : {-2.4f, -1.5f, -0.6f})
        AddSeatRow(site.At({x, Floor, Width - 0.6f}));
    AddSeatRow(site.At({2.35f, Floor, Width - 0.65f}));

    for (const float x : {-1.95f, 2.5f}) {
        for (const float z : {0.02f, Width - 0.02f}) {
            site.At({x, 0.42f, z}).Tilted({90, 0, 0}).Cylinder(Coal, 0.52f, -0.06f, 0.06f, 0.02f, 24);
            AddWheel(site.At({x, 0.42f, z}));
        }
    }
    for (const float z : {0.32f, Width - 0.32f}) {
        site.At({HalfLength + 0.05f, 0.72f, z}).Ellipsoid({255, 242, 204}, {0.06f, 0.14f, 0.14f});
        site.At({-HalfLength - 0.03f, 0.8f, z}).Ellipsoid({206, 62, 54}, {0.05f, 0.13f, 0.08f});
    }
    for (const float x : {-HalfLength - 0.1f, HalfLength - 0.02f})
        site.Box(Cream, {x, 0.3f, 0.05f}, {x + 0.14f, 0.46f, Width - 0.05f}, 0.05f);
}

// Adds the paved ground below the bus, the waiting area and the path to it.
void AddGround(const Site& site, int slabs) {
    site.Box(Tarmac, {-HalfLength - 0.7f, -0.1f, -0.35f}, {HalfLength + 0.7f, 0.03f, Width + 0.4f}, 0.02f);
    constexpr int Columns = 5;
    constexpr float Side = (2 * HalfLength + 1) / Columns;
    for (int i = 0; i < 2 * Columns; ++i) {
        const float x = -HalfLength - 0.5f + Side * static_cast<float>(i % Columns);
        const float z = -0.4f - Side * static_cast<float>(1 + i / Columns);
        site.Box(Varied(Paving, i * 3, 0.03f), {x, -0.1f, z}, {x + Side, 0.07f, z + Side}, 0.015f);
    }
    for (int i = 0; i < slabs; ++i) {
        const float z = -0.5f - 2 * Side - 0.95f * static_cast<float>(i + 1);
        const float x = 0.08f * std::sin(static_cast<float>(i) * 2.3f);
        site.Box(Varied(Paving, i * 5, 0.04f), {x - 0.6f, -0.1f, z}, {x + 0.6f, 0.04f, z + 0.82f}, 0.02f);
    }
}

// Adds the sign of the stop on a post: a small bus on a disc.
void AddSign(const Site& site) {
    site.Cylinder(Stone, 0.035f, 0, 2.5f, 0.01f, 10).Cylinder(Stone, 0.16f, 0, 0.05f, 0.02f, 14);
    const Site disc = site.At({0, 2.55f, 0});
    disc.Tilted({90, 0, 0})
        .Cylinder(White, 0.37f, -0.03f, 0.03f, 0.015f, 28)
        .Cylinder(Leaf, 0.33f, -0.036f, 0.036f, 0.01f, 28);
    for (const float side : {-1.0f, 1.0f}) {
        const float z = 0.045f * side;
        disc.Box(White, {-0.2f, -0.1f, z - 0.006f}, {0.2f, 0.15f, z + 0.006f}, 0.006f);
        for (const float x : {-0.16f, -0.04f, 0.08f})
            disc.Box(Leaf, {x, 0.01f, z - 0.009f}, {x + 0.09f, 0.1f, z + 0.009f}, 0.004f);
        for (const float x : {-0.11f, 0.11f})
            disc.At({x, -0.11f, z}).Tilted({90, 0, 0}).Cylinder(White, 0.045f, -0.008f, 0.008f, 0.002f, 14);
    }
}

void AddStop(SceneNode& line, const Stop& stop, const Stop& destination) {
    SceneNode& node = line.AddChild("Stop");
    node.Transform().SetLocalPosition(stop.Position);
    node.Transform().SetLocalEuler({0, stop.Degrees, 0});
    Building building(node);
    const Site site(building);
    AddGround(site, stop.Slabs);
    AddBody(site.AsThing());
    // The floor isn't a part of that thing: it stays where the camera leaves out the bus around a passenger.
    // Whoever stands behind the bus then takes it for the ground.
    site.SolidBox(
        Tarmac, {-HalfLength + 0.05f, 0.2f, 0.04f}, {HalfLength - 0.05f, Floor, Width - 0.04f}, 0.01f);
    AddSign(site.At({-0.2f, 0, -1.1f}).AsThing());
    AddGardenBench(site.At({-1.9f, 0, -1.1f}), Leaf, 1.7f);
    building.Finish();

    SceneNode& doorway = node.AddChild("Doorway");
    doorway.SetLayer(UntouchableLayer);
    auto& collider = doorway.Add<BoxCollider>();
    collider.SetTrigger(true);
    collider.SetCenter({(DoorStart + DoorEnd) / 2, 1, 0.6f});
    collider.SetSize({DoorEnd - DoorStart - 0.2f, 2, 1});
    doorway.Add<ZoneIdentifier>()._spawnId = destination.Id;

    // One of ten places, every other one in a second row. With a single one, friends who take the bus would
    // arrive inside each other. Farther along the bus, its sign or its end would stand in the player's view.
    const int place = Random::Shared().Range(0, 10);
    const float x = 0.45f + 0.3f * static_cast<float>(place);
    SceneNode& arrival = node.AddChild("Arrival");
    arrival.Transform().SetLocalPosition({x, 0.1f, place % 2 == 0 ? -2.2f : -2.8f});
    arrival.Transform().SetLocalEuler({0, 180, 0});
    arrival.Add<SpawnPoint>();
    arrival.Add<EntityBehaviour>()._id = stop.Id;
}

}

void BuildBusStops(SceneNode& line) {
    AddStop(line, Stops[0], Stops[1]);
    AddStop(line, Stops[1], Stops[0]);
}

}
