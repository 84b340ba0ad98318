#include "content/building/Furniture.h"
#include "content/building/Roofs.h"
#include "content/building/Walls.h"
#include "content/houses/Household.h"
#include "content/houses/Houses.h"
#include "content/items/AudioItems.h"

namespace Content {

using namespace Engine;
using namespace Tone;

namespace {

constexpr Color32 Tiles(172, 96, 82);
constexpr Color32 Shutters(92, 132, 124);

constexpr float Side = 4.6f;
constexpr float Porch = -3;
constexpr float Front = -1.5f;
constexpr float Back = 4.6f;
constexpr float Foot = 0.3f;
constexpr float Height = 2.9f;

void AddShell(const Site& floor, Household& household) {
    const Rect door{3.3f, 0, 1.2f, 2.2f};
    const Rect porchWindow{0.65f, 0.85f, 1.2f, 1.25f};
    const Rect bedroomWindow{6.15f, 0.85f, 1.7f, 1.25f};
    const Site front = floor.At({-Side, 0, Front});
    AddWall(front, {2 * Side, Height, {door}, {porchWindow, bedroomWindow}});
    AddDoorFrame(front, door);
    household.AddFrontDoor(front.At({door.X, 0, WallThickness / 2}), {door.Width, door.Height}, Shutters);
    household.AddBell(front.At({door.X - 0.32f, 1.2f, 0}));
    household.AddKeyBox(front.Rooms().At({door.X - 0.6f, 1.45f, WallThickness}, 180));
    AddWindow(front, porchWindow, {.Shutters = Shutters});
    AddWindow(front, bedroomWindow, {.Columns = 3, .Shutters = Shutters, .HasFlowers = true});

    const Rect bedWindow{1.45f, 1.1f, 1.1f, 1};
    const Rect kitchenWindow{3.95f, 1.1f, 1.1f, 1};
    const Site right = floor.At({Side, 0, Front}, -90);
    AddWall(right, {Back - Front, Height, {}, {bedWindow, kitchenWindow}, Cream, true});
    AddWindow(right, bedWindow, {.Shutters = Shutters});
    AddWindow(right, kitchenWindow, {.Shutters = Shutters});

    const Rect gardenWindow{1.2f, 0.85f, 1.5f, 1.25f};
    const Rect hearthWindow{5.6f, 0.85f, 1.5f, 1.25f};
    const Site back = floor.At({Side, 0, Back}, 180);
    AddWall(back, {2 * Side, Height, {}, {gardenWindow, hearthWindow}});
    AddWindow(back, gardenWindow, {.Shutters = Shutters});
    AddWindow(back, hearthWindow, {.Shutters = Shutters});

    const Rect bookWindow{0.7f, 0.85f, 0.9f, 1.25f};
    const Rect plantWindow{4.5f, 0.85f, 0.9f, 1.25f};
    const Site left = floor.At({-Side, 0, Back}, 90);
    AddWall(left, {Back - Front, Height, {}, {bookWindow, plantWindow}, Cream, true});
    AddWindow(left, bookWindow, {.Shutters = Shutters});
    AddWindow(left, plantWindow, {.Shutters = Shutters});
}

void AddTop(const Site& floor) {
    const float depth = (Back - Porch) / 2;
    const Site eaves = floor.At({0, Height, Porch + depth}, 90);
    const Roof roof{.Half = {depth, Side}, .Rise = 3.1f, .Eaves = 0.55f, .Tiles = Tiles};
    AddGableRoof(eaves, roof);
    // Nobody jumps into the roof from a car.
    eaves.Solid({-depth, 0, -Side}, {depth, 2, Side});
    for (const float x : {-2.2f, 2.3f})
        AddDormer(floor.At({x, Height + 0.95f, Porch + 0.75f}), 2.2f, Tiles);
    AddChimney(floor.At({-3.7f, Height + 1.4f, 1.9f}), 2.6f);

    // The beams and the ceiling of the porch, which is open to the sides.
    constexpr float Beam = 0.16f;
    floor.Box(White, {-Side, Height - 0.22f, Porch}, {Side, Height, Porch + Beam})
        .Box(White, {-Side, Height - 0.22f, Porch}, {-Side + Beam, Height, Front})
        .Box(White, {Side - Beam, Height - 0.22f, Porch}, {Side, Height, Front});
    floor.Sheet({-Side, Height - 0.02f, Front}, {2 * Side, 0, 0}, {0, 0, Porch - Front}, White)
        .Solid({-Side, Height - 0.02f, Porch}, {Side, Height + 0.1f, Front}, WallLayer);
}

void AddPorch(const Site& floor, Household& household) {
    AddPlanks(floor, {186, 148, 112}, {-Side - 0.05f, Porch - 0.12f}, {Side + 0.05f, Front}, 0);
    constexpr float End = Side - 0.1f;
    constexpr float Edge = Porch + 0.08f;
    constexpr float GateStart = -1.75f;
    constexpr float GateEnd = 0.08f;
    for (const float x : {-End, GateStart, GateEnd, End}) {
        floor.Outside()
            .At({x, 0, Edge})
            .AsThing()
            .SolidBox(White, {-0.08f, 0, -0.08f}, {0.08f, Height - 0.2f, 0.08f})
            .Box(White, {-0.12f, 0, -0.12f}, {0.12f, 0.14f, 0.12f})
            .Box(White, {-0.12f, Height - 0.34f, -0.12f}, {0.12f, Height - 0.2f, 0.12f});
    }
    AddRailing(floor.At({-End, 0, Edge}), GateStart + End);
    AddRailing(floor.At({GateEnd, 0, Edge}), End - GateEnd);
    for (const float x : {-End, End})
        AddRailing(floor.At({x, 0, Front}, 90), Front - Edge);
    AddSteps(floor.At({(GateStart + GateEnd) / 2, 0, Porch - 0.12f}), Stone, 1.6f, Foot, 2, 0.4f);
    const Site bench = floor.At({-3.3f, 0, Front - 0.4f});
    AddGardenBench(bench, Sage, 1.4f);
    household.AddSeat(bench.At({-0.33f, 0, 0}), "bench-left");
    household.AddSeat(bench.At({0.33f, 0, 0}), "bench-right");
}

void AddRooms(const Site& floor, Household& household) {
    constexpr float Wall = WallThickness;
    const Site room = floor.Rooms();
    AddPlanks(room, {206, 164, 120}, {-Side + 0.05f, Front + 0.05f}, {Side - 0.05f, Back - 0.05f}, 0);
    AddCeiling(floor, {-Side, Front}, {Side, Back}, Height - 0.01f);
    // The corner of the bedroom that points into the living room.
    constexpr float X = 0.3f;
    constexpr float Z = 1.45f;
    constexpr Color32 Blossom(240, 214, 204);
    AddPartition(floor.At({X, 0, Z}, 90), {Z - Front - Wall, Height, {{0.85f, 0, 1.05f, 2.15f}}});
    const Vector3 wall(X - 0.07f, 0, Z);
    AddPartition(floor.At(wall), {Side - Wall - wall.x, Height, {}, {}, Blossom});
    const Site hung = room.At(wall).AsThing(Noticed::ByColliders);
    AddPicture(hung.At({2.37f, 1.65f, -0.08f}), Dusk, {0.9f, 0.6f});
    AddPicture(hung.At({1.5f, 1.6f, 0.08f}, 180), Terracotta, {1.1f, 0.7f});
    // A post closes the gap between the two, seen from the living room.
    const Vector3 low(-0.08f, 0, -0.06f);
    const Vector3 high(0.06f, Height, 0.08f);
    room.At({X, 0, Z}).AsThing().Box(Cream, low, high, 0);

    // The living room with the fireplace.
    AddFireplace(room.At({-Side + Wall, 0, 1.9f}, -90), Height);
    AddRug(room.At({-3.05f, 0, 1.9f}), Terracotta, {1.2f, 2.2f});
    const Site sofa = room.At({-1.95f, 0, 1.9f}, 90);
    AddSofa(sofa, Dusk, 1.9f);
    household.AddSeat(sofa.At({-0.37f, 0, -0.22f}), "sofa-left");
    household.AddSeat(sofa.At({0.37f, 0, -0.22f}), "sofa-right");
    const Site chest = room.At({-1.75f, 0, Back - WallThickness - 0.26f});
    AddChest(chest, Sage, 1.1f, 0.76f);
    household.AddRadio(chest.At({0.1f, 0.8f, 0}), AssetOf(BuildHouseWaltz).Id());
    AddBookcase(room.At({-3.9f, 0, Back - Wall - 0.18f}), 0.9f, 2);
    AddFloorLamp(room.At({-0.85f, 0, 3.95f}), Linen);
    AddHouseplant(room.At({-4.05f, 0, -0.95f}), 1.1f);
    // The kitchen.
    AddKitchen(room.At({Side - Wall - 0.31f, 0, 2.95f}, 90), Sage, 2.4f);
    AddRoundTable(room.At({1.7f, 0, 3}), 0.55f);
    AddPendant(room.At({1.7f, Height, 3}), Mustard, 0.7f);
    for (const float side : {-1.0f, 1.0f}) {
        const Site chair = room.At({1.7f, 0, 3 + side * 0.78f}, side > 0 ? 0.0f : 180.0f);
        AddChair(chair, Oak);
        household.AddSeat(chair, side > 0 ? "chair-1" : "chair-2", {side * -0.75f, 0, 0});
    }
    // The bedroom.
    household.AddBed(room.At({Side - Wall - 1.13f, 0, 0.5f}, 90), Rose);
    AddChest(room.At({Side - Wall - 0.26f, 0, -0.7f}, 90), Oak, 0.5f, 0.5f);
    AddRoundRug(room.At({1.35f, 0, 0.1f}), Sage, 0.75f);
}

void AddGarden(const Site& ground, Household& household) {
    household.AddNameSign(ground.At({0.9f, 0, -7.7f}));
    household.SetExit(ground.At({-0.8f, 0, -5.5f}));

    for (int i = 0; i < 6; ++i)
        ground
            .At({-1.2f + 0.1f * std::sin(static_cast<float>(i) * 2), 0,
                -4.3f - 0.78f * static_cast<float>(i)})
            .Cylinder(Varied(Stone, i, 0.05f), 0.42f, -0.05f, 0.035f, 0.02f, 9);
    AddFlowerBed(ground.At({0.6f, 0, Porch - 0.45f}), 3.8f, 2);
    AddFlowerBed(ground.At({-4.6f, 0, Porch - 0.5f}), 2.8f, 5);
    AddBush(ground.At({5.5f, 0, -2.4f}), 1.1f, 3);
    AddBush(ground.At({5.7f, 0, 0.5f}), 1.3f, 7);
    AddBush(ground.At({-5.6f, 0, 3.6f}), 1.4f, 12);
}

}

void BuildCottage(SceneNode& house) {
    Building building(house);
    Household household(building);
    const Site floor = Site(building).At({0, Foot, 0});
    const Site ground = Site(building).Around();
    ground
        .Box(Stone, {-Side - 0.08f, -0.1f, Porch - 0.08f}, {Side + 0.08f, Foot - 0.06f, Back + 0.08f}, 0.04f)
        .Solid({-Side - 0.08f, -0.2f, Porch - 0.12f}, {Side + 0.08f, Foot, Back + 0.08f});
    AddShell(floor, household);
    AddTop(floor);
    AddPorch(floor.Around(), household);
    AddRooms(floor, household);
    AddGarden(ground, household);
    household.SetInside(floor, {Bounds::Between({-Side, 0, Front}, {Side, Height, Back})});
    household.Finish(Color32(244, 222, 178));
}

}
