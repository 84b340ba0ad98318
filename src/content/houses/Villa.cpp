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

constexpr Color32 Tiles(196, 118, 84);
constexpr Color32 Door(122, 78, 60);
constexpr Color32 Marble(240, 232, 220);

constexpr float Side = 5.3f;
constexpr float Front = -2.2f;
constexpr float Back = 4.6f;
constexpr float Depth = Back - Front;
constexpr float Foot = 0.45f;
constexpr float Height = 3.1f;
constexpr float Ceiling = 2.8f;
// Half the width of the hall, which has a room on either side.
constexpr float Hall = 2.05f;
// The front of the portico, and half its width.
constexpr float Porch = -4;
constexpr float PorchSide = 1.9f;

void AddShell(const Site& floor, Household& household) {
    const Rect door{Side - 0.65f, 0, 1.3f, 2.35f};
    const Site front = floor.At({-Side, 0, Front});
    const std::vector<Rect> tall{{0.9f, 0.45f, 1.3f, 1.85f}, {2 * Side - 2.2f, 0.45f, 1.3f, 1.85f}};
    AddWall(front, {2 * Side, Height, {door}, tall});
    AddDoorFrame(front, door, Marble);
    for (const Rect& window : tall)
        AddWindow(front, window, {.Columns = 2, .Rows = 3, .Shutters = Sage, .Frame = Marble});
    household.AddFrontDoor(front.At({door.X, 0, WallThickness / 2}), {door.Width, door.Height}, Door);
    household.AddBell(front.At({door.Max().x + 0.36f, 1.2f, 0}));
    household.AddKeyBox(front.Rooms().At({door.Max().x + 0.5f, 1.45f, WallThickness}, 180));

    const Rect side{2.6f, 0.75f, 1.4f, 1.55f};
    for (const Site& wall : {floor.At({-Side, 0, Back}, 90), floor.At({Side, 0, Front}, -90)}) {
        AddWall(wall, {Depth, Height, {}, {side}});
        AddWindow(wall, side, {.Columns = 2, .Rows = 3, .Shutters = Sage, .Frame = Marble});
    }
    const std::vector<Rect> garden{{1.2f, 0.75f, 1.3f, 1.55f}, {Side - 1.1f, 0.45f, 2.2f, 1.85f}};
    const Site back = floor.At({Side, 0, Back}, 180);
    AddWall(back, {2 * Side, Height, {}, garden});
    for (const Rect& window : garden)
        AddWindow(back, window, {.Columns = window.Width > 2 ? 3 : 2, .Rows = 3, .Frame = Marble});
    // Corner stones.
    for (const float x : {-Side, Side}) {
        for (const float z : {Front, Back}) {
            for (int i = 0; i < 9; ++i) {
                const float y = 0.33f * static_cast<float>(i);
                const bool isLong = i % 2 == 0;
                const Vector2 out(std::copysign(0.045f, x), std::copysign(0.045f, z));
                const Color32 color = Varied(Marble, i, 0.03f);
                floor
                    .Box(color, {x - out.x * (isLong ? 8 : 5), y, z - out.y},
                        {x + out.x, y + 0.32f, z + out.y})
                    .Box(color, {x - out.x, y, z - out.y * (isLong ? 5 : 8)},
                        {x + out.x, y + 0.32f, z + out.y});
            }
        }
    }
}

void AddTop(const Site& floor) {
    // The ridge runs parallel to the front.
    AddHipRoof(floor.At({0, Height, Front + Depth / 2}, 90),
        {.Half = {Depth / 2, Side}, .Rise = 2, .Eaves = 0.6f, .Tiles = Tiles, .Trim = Marble});
    // Nobody jumps into the roof from a car.
    floor.Solid({-Side, Height, Front}, {Side, Height + 2, Back});

    constexpr float Reach = Front + 1.4f;
    constexpr float Half = (Reach - Porch) / 2;
    const Site porch = floor.At({0, Height, Porch + Half});
    AddGableRoof(
        porch, {.Half = {PorchSide, Half}, .Rise = 0.98f, .Eaves = 0.22f, .Tiles = Tiles, .Trim = Marble});
    floor
        .Box(Marble, {-PorchSide - 0.05f, Height - 0.3f, Porch - 0.04f},
            {PorchSide + 0.05f, Height + 0.02f, Porch + 0.34f}, 0.03f)
        .Solid({-PorchSide, Height - 0.1f, Porch}, {PorchSide, Height + 0.1f, Front}, WallLayer)
        .Sheet({-PorchSide, Height - 0.12f, Front}, {2 * PorchSide, 0, 0}, {0, 0, Porch - Front}, Marble);
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (PorchSide - 0.14f);
        floor.Box(Marble, {x - 0.18f, Height - 0.3f, Porch}, {x + 0.18f, Height + 0.01f, Front}, 0.03f);
    }
    const Site gable = floor.At({0, Height + 0.42f, Porch - 0.01f});
    gable.Tilted({90, 0, 0}).Cylinder(Marble, 0.27f, -0.02f, 0.05f, 0.02f, 22);
    gable.At({0, 0, -0.045f}).Ellipsoid(Glass, {0.19f, 0.19f, 0.015f}, 18);
}

void AddColumn(const Site& place, float height) {
    const Site site = place.AsThing();
    site.Box(Marble, {-0.2f, 0, -0.2f}, {0.2f, 0.12f, 0.2f}, 0.03f)
        .Lathe(Marble,
            {{0.2f, height}, {0.2f, height - 0.07f}, {0.2f, height - 0.07f}, {0.135f, height - 0.16f},
                {0.13f, height - 0.2f}, {0.155f, 0.3f}, {0.17f, 0.22f}, {0.19f, 0.16f}, {0.19f, 0.1f}},
            16)
        .Solid({-0.17f, 0, -0.17f}, {0.17f, height, 0.17f});
}

void AddPorch(const Site& floor) {
    constexpr float Edge = PorchSide + 0.12f;
    floor.Box(Stone, {-Edge, -Foot - 0.1f, Porch - 0.12f}, {Edge, -0.05f, Front}, 0.04f)
        .Solid({-Edge, -Foot - 0.1f, Porch - 0.12f}, {Edge, 0, Front});
    AddPlanks(floor, Marble, {-Edge, Porch - 0.14f}, {Edge, Front}, 0, 0.6f);
    AddSteps(floor.At({0, 0, Porch - 0.12f}), Marble, 2.6f, Foot, 3, 0.38f);
    for (const float x : {-PorchSide + 0.14f, -0.86f, 0.86f, PorchSide - 0.14f})
        AddColumn(floor.Outside().At({x, 0, Porch + 0.15f}), Height - 0.3f);
}

void AddHall(const Site& floor, Household& household) {
    constexpr float Inner = Back - WallThickness;
    const Site room = floor.Rooms();
    const std::vector<Rect> ways{{3.9f, 0, 1.2f, 2.2f}};
    AddPartition(floor.At({-Hall, 0, Inner}, 90), {Depth - 2 * WallThickness, Ceiling, ways});
    AddPartition(floor.At({Hall, 0, Inner}, 90), {Depth - 2 * WallThickness, Ceiling, ways});

    const Site sofa = room.At({1.2f, 0, 2.1f}, 90);
    AddSofa(sofa, Terracotta, 2);
    household.AddSeat(sofa.At({-0.4f, 0, -0.22f}), "sofa-left");
    household.AddSeat(sofa.At({0.4f, 0, -0.22f}), "sofa-right");
    AddRug(room.At({-0.35f, 0, 2.1f}), Sage, {1.5f, 2.3f});
    AddChest(room.At({-Hall + 0.33f, 0, 2.1f}, -90), Walnut, 1.6f, 0.5f);
    AddHouseplant(room.At({-1.6f, 0, 3.9f}), 1.5f);
    AddFloorLamp(room.At({1.5f, 0, 3.8f}), Linen);
    AddPendant(room.At({0, Ceiling, 0}), Marble, 0.4f);
    // The cameras show who stands at the door, the garden, and the hall.
    household.AddTelevision(room.At({-Hall + 0.07f, 1.4f, 2.1f}, -90),
        {floor.At({1.55f, 2.55f, Porch + 0.4f}, 28).Tilted({-24, 0, 0}),
            floor.At({-Side + 0.5f, 2.7f, Back + 0.2f}, 150).Tilted({-20, 0, 0}),
            room.At({Hall - 0.3f, 2.5f, -1.7f}, 155).Tilted({-24, 0, 0})});
}

void AddWings(const Site& floor, Household& household) {
    constexpr float Inner = Back - WallThickness;
    const Site room = floor.Rooms();
    // The bedroom.
    household.AddBed(room.At({-3.75f, 0, Inner - 1.15f}), Dusk);
    AddChest(room.At({-2.55f, 0, Inner - 0.26f}), Walnut, 0.5f, 0.5f);
    AddRoundRug(room.At({-3.7f, 0, 0.9f}), Mustard, 0.85f);
    AddBookcase(room.At({-Side + 0.38f, 0, -0.9f}, -90), 1.3f, 2);
    AddPicture(room.At({-3.75f, 1.75f, Inner}), Terracotta, {0.8f, 0.55f});
    // Kitchen and table.
    AddKitchen(room.At({Side - WallThickness - 0.31f, 0, 3}, 90), Sage, 2.4f);
    const Site table = room.At({3.6f, 0, -0.5f});
    AddTable(table, {0.9f, 1.5f});
    AddPendant(table.At({0, Ceiling, 0}), Terracotta, 0.7f);
    int number = 0;
    for (const float side : {-1.0f, 1.0f}) {
        const Site chair = table.At({0, 0, side * 0.95f}, side > 0 ? 0.0f : 180.0f);
        AddChair(chair, Walnut);
        household.AddSeat(chair, fmt::format("chair-{}", ++number), {side * 0.75f, 0, 0});
    }
    const Site chest = room.At({2.4f, 0, 2.7f}, -90);
    AddChest(chest, Walnut, 1, 0.8f);
    household.AddRadio(chest.At({0, 0.84f, 0}), AssetOf(BuildHouseWaltz).Id());
}

void AddGarden(const Site& ground, Household& household) {
    for (const float side : {-1.0f, 1.0f}) {
        AddPot(ground.At({side * 2.5f, 0, Porch + 0.2f}), Terracotta, 1.3f);
        AddHedge(ground.At({side > 0 ? 3 : -Side, 0, Front - 0.55f}), Side - 3, 0.55f);
        AddPot(ground.At({side * 1.75f, 0, -7.3f}), Marble, 1.2f);
    }
    const Site bench = ground.At({-4.1f, 0, -4.4f}, -20);
    AddGardenBench(bench, Door, 1.6f);
    household.AddSeat(bench.At({-0.38f, 0, 0}), "bench-left");
    household.AddSeat(bench.At({0.38f, 0, 0}), "bench-right");
    for (int i = 0; i < 4; ++i)
        ground.Box(Varied(Marble, i, 0.03f), {-0.85f, -0.1f, -8.4f + 0.82f * static_cast<float>(i)},
            {0.85f, 0.03f, -7.66f + 0.82f * static_cast<float>(i)}, 0.02f);
    household.AddNameSign(ground.At({3.3f, 0, -7.5f}));
    household.SetExit(ground.At({0, 0, -6.6f}));
}

}

void BuildVilla(SceneNode& house) {
    Building building(house);
    Household household(building);
    const Site floor = Site(building).At({0, Foot, 0});
    const Site ground = Site(building).Around();
    ground.Box(Stone, {-Side - 0.1f, -0.1f, Front - 0.1f}, {Side + 0.1f, Foot - 0.06f, Back + 0.1f}, 0.05f)
        .Solid({-Side - 0.1f, -0.2f, Front - 0.1f}, {Side + 0.1f, Foot, Back + 0.1f});
    AddPlanks(floor.Rooms(), {214, 176, 136}, {-Side + 0.1f, Front + 0.05f}, {Side - 0.1f, Back - 0.1f}, 0);
    AddCeiling(floor, {-Side, Front}, {Side, Back}, Ceiling);
    AddShell(floor, household);
    AddTop(floor);
    AddPorch(floor.Around());
    AddHall(floor, household);
    AddWings(floor, household);
    AddGarden(ground, household);
    household.SetInside(floor, {Bounds::Between({-Side, 0, Front}, {Side, Ceiling, Back})});
    household.Finish(Color32(246, 216, 196));
}

}
