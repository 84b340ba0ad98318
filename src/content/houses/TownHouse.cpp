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

constexpr Color32 Slate(96, 108, 124);
constexpr Color32 Door(64, 98, 118);

constexpr float Side = 3.1f;
constexpr float Front = -4;
constexpr float Back = 4.6f;
constexpr float Depth = Back - Front;
constexpr float Foot = 0.34f;
// Height from floor to floor, and clear height of the lower rooms.
constexpr float Storey = 3.15f;
constexpr float Ceiling = 2.9f;
constexpr float Attic = 2.7f;

// The stairs lead up along the right wall, towards the back.
constexpr float StairLeft = 1.85f;
constexpr float StairFoot = -1.6f;
constexpr float StairTop = 2.9f;
constexpr float OpeningStart = -0.5f;

void AddLowerWalls(const Site& floor, Household& household) {
    const Rect door{0.6f, 0, 1.2f, 2.2f};
    const Rect shop{2.75f, 0.7f, 2.5f, 1.6f};
    const Site front = floor.At({-Side, 0, Front});
    AddWall(front, {2 * Side, Storey, {door}, {shop}, Cream, true});
    AddDoorFrame(front, door);
    AddWindow(front, shop, {.Columns = 4, .Rows = 2, .HasFlowers = true});
    household.AddFrontDoor(front.At({door.X, 0, WallThickness / 2}), {door.Width, door.Height}, Door);
    household.AddBell(front.At({door.Max().x + 0.32f, 1.2f, 0}));
    household.AddKeyBox(front.Rooms().At({door.Max().x + 0.5f, 1.45f, WallThickness}, 180));
    household.AddNameBoard(front.At({door.Center().x + 0.14f, 2.7f, -0.02f}));

    const Rect garden{3.7f, 0.9f, 1.3f, 1.3f};
    const Site left = floor.At({-Side, 0, Back}, 90);
    AddWall(left, {Depth, Storey, {}, {garden}, Cream, true});
    AddWindow(left, garden);
    AddWall(floor.At({Side, 0, Front}, -90), {Depth, Storey, {}, {}, Cream, true});
    AddWall(floor.At({Side, 0, Back}, 180), {2 * Side, Storey, {}, {}, Cream, true});
}

void AddUpperWalls(const Site& floor) {
    constexpr Color32 Mint(222, 232, 220);
    const Site front = floor.At({-Side, 0, Front});
    const std::vector<Rect> tall{
        {0.75f, 0.55f, 1.15f, 1.75f}, {2.53f, 0.55f, 1.15f, 1.75f}, {4.3f, 0.55f, 1.15f, 1.75f}};
    AddWall(front, {2 * Side, Attic, {}, tall, Mint, true});
    for (const Rect& window : tall)
        AddWindow(front, window, {.Columns = 2, .Rows = 3, .HasFlowers = true});
    const Rect side{3.4f, 0.85f, 1.2f, 1.3f};
    for (const Site& wall : {floor.At({-Side, 0, Back}, 90), floor.At({Side, 0, Front}, -90)}) {
        AddWall(wall, {Depth, Attic, {}, {side}, Mint});
        AddWindow(wall, side);
    }
    const Rect back{0.35f, 0.85f, 1.1f, 1.3f};
    const Site rear = floor.At({Side, 0, Back}, 180);
    AddWall(rear, {2 * Side, Attic, {}, {back}, Mint, true});
    AddWindow(rear, back);
}

// Adds the gable towards the street, which rises in steps. Each step has a coping.
void AddSteppedGable(const Site& eaves) {
    constexpr float Face = Front - 0.06f;
    constexpr float Inner = Front + 0.3f;

    struct Step {
        float Half;
        float Top;
    };

    float low = 0;
    for (const Step& step : {Step{3.16f, 0.76f}, Step{2.45f, 1.42f}, Step{1.7f, 2.08f}, Step{0.95f, 2.98f}}) {
        eaves.Walls().Box(White, {-step.Half, low, Face}, {step.Half, step.Top, Inner}, 0);
        eaves.Outside().Box(White, {-step.Half - 0.06f, step.Top, Face - 0.07f},
            {step.Half + 0.06f, step.Top + 0.1f, Inner + 0.05f}, 0.03f);
        low = step.Top;
    }
    const Site face = eaves.At({0, 0, Face});
    AddBlindWindow(face, {-0.42f, 0.55f, 0.84f, 1.15f}, {.Columns = 2, .Rows = 3});
    face.Outside().At({0, 2.45f, 0}).Tilted({90, 0, 0}).Cylinder(White, 0.24f, -0.02f, 0.05f, 0.015f, 18);
    face.Outside().At({0, 2.45f, -0.045f}).Ellipsoid(Glass, {0.17f, 0.17f, 0.015f}, 16);
    eaves.Outside().At({0, 3.24f, Front + 0.1f}).Ellipsoid(Mustard, Vector3(0.16f), 12);
}

void AddTop(const Site& floor) {
    const Site eaves = floor.At({0, Storey + Attic, 0});
    constexpr float Start = Front + 0.3f;
    constexpr float Eaves = 0.26f;
    constexpr float Half = (Back - Start) / 2;
    AddGableRoof(eaves.At({0, 0, Start + Half + Eaves * 0.4f}),
        {.Half = {Side, Half - Eaves * 0.4f}, .Rise = 2.6f, .Eaves = Eaves, .Tiles = Slate});
    AddSteppedGable(eaves);
    AddChimney(eaves.At({1.7f, 0.9f, 2.6f}), 2.2f);
    // Mouldings between the floors and below the gable.
    floor
        .Box(White, {-Side - 0.09f, Storey - 0.12f, Front - 0.1f},
            {Side + 0.09f, Storey + 0.1f, Front + 0.02f}, 0.03f)
        .Box(White, {-Side - 0.09f, Storey - 0.12f, Front}, {-Side + 0.02f, Storey + 0.1f, Back}, 0.03f)
        .Box(White, {Side - 0.02f, Storey - 0.12f, Front}, {Side + 0.09f, Storey + 0.1f, Back}, 0.03f)
        .Box(White, {-Side - 0.09f, Storey - 0.12f, Back - 0.02f},
            {Side + 0.09f, Storey + 0.1f, Back + 0.09f}, 0.03f);
    eaves.Box(White, {-Side - 0.14f, -0.14f, Front - 0.18f}, {Side + 0.14f, 0.08f, Front + 0.1f}, 0.04f);
    for (int i = 0; i < 13; ++i) {
        const float x = -Side + 0.1f + 0.5f * static_cast<float>(i);
        eaves.Box(White, {x - 0.07f, -0.3f, Front - 0.13f}, {x + 0.07f, -0.12f, Front}, 0.02f);
    }
}

void AddAwning(const Site& wall, float from, float to) {
    constexpr int Stripes = 9;
    const float step = (to - from) / Stripes;
    for (int i = 0; i < Stripes; ++i) {
        const Color32 color = i % 2 == 0 ? Terracotta : White;
        const float x = from + step * static_cast<float>(i);
        wall.Hexahedron(color,
                {Vector3(x, 2.44f, -0.95f), {x + step, 2.44f, -0.95f}, {x, 2.48f, -0.95f},
                    {x + step, 2.48f, -0.95f}, {x, 2.86f, -0.02f}, {x + step, 2.86f, -0.02f},
                    {x, 2.9f, -0.02f}, {x + step, 2.9f, -0.02f}},
                0.008f)
            .Box(color, {x, 2.3f, -0.965f}, {x + step, 2.47f, -0.935f}, 0.012f);
    }
}

void AddStairs(const Site& floor) {
    constexpr int Steps = 14;
    constexpr float Right = Side - WallThickness;
    constexpr float Run = (StairTop - StairFoot) / (Steps - 1);
    constexpr float Rise = Storey / Steps;
    const Site room = floor.Rooms();
    AddSteps(room.At({(StairLeft + Right) / 2, Storey, StairTop}), Oak, Right - StairLeft, Storey, Steps, Run,
        White);
    // A handrail on slim posts.
    const Site handrail = room.At({StairLeft, 0, StairTop}).AsThing().At({-StairLeft, 0, -StairTop});
    for (int i = 1; i < Steps; i += 2) {
        const float z = StairFoot + Run * (static_cast<float>(i) - 0.5f);
        const float y = Rise * static_cast<float>(i);
        const float top = y + Rise / 2 + 0.92f;
        handrail.Box(White, {StairLeft + 0.03f, y, z - 0.02f}, {StairLeft + 0.07f, top, z + 0.02f}, 0.006f)
            .Solid({StairLeft, y, z - Run}, {StairLeft + 0.1f, y + 1, z + Run});
    }
    const float low = Rise + 0.9f;
    const float high = Storey + 0.9f;
    handrail.Hexahedron(Walnut,
        {Vector3(StairLeft + 0.01f, low, StairFoot), {StairLeft + 0.09f, low, StairFoot},
            {StairLeft + 0.01f, low + 0.07f, StairFoot}, {StairLeft + 0.09f, low + 0.07f, StairFoot},
            {StairLeft + 0.01f, high, StairTop}, {StairLeft + 0.09f, high, StairTop},
            {StairLeft + 0.01f, high + 0.07f, StairTop}, {StairLeft + 0.09f, high + 0.07f, StairTop}},
        0.015f);
    // A cupboard fills the corner behind the stairs.
    const Site cupboard = room.At({StairLeft, 0, StairTop}).AsThing(Noticed::ByColliders);
    const Vector3 size(Right - StairLeft, Ceiling, Back - WallThickness - StairTop);
    cupboard.Box(White, {}, size, 0).Solid({}, size, WallLayer);
    for (const float start : {0.1f, size.z / 2 + 0.02f}) {
        const float end = start + size.z / 2 - 0.12f;
        const float knob = start < size.z / 2 ? end - 0.08f : start + 0.08f;
        cupboard.Box(White, {-0.03f, 0.12f, start}, {0, 2.1f, end}, 0.012f)
            .Box(Mustard, {-0.06f, 1, knob - 0.02f}, {-0.03f, 1.04f, knob + 0.02f}, 0.01f);
    }
    AddRailing(room.At({StairLeft - 0.06f, Storey, StairTop}, 90), StairTop - OpeningStart);
    AddRailing(room.At({StairLeft, Storey, OpeningStart - 0.06f}), Right - StairLeft);
}

// Adds the upper floor, with an opening above the stairs.
void AddUpperFloor(const Site& floor) {
    constexpr float Inner = Side - 0.1f;
    constexpr Color32 Planks(188, 146, 106);
    const Site room = floor.Rooms();

    struct Part {
        Vector2 From;
        Vector2 To;
    };

    for (const auto& [from, to] : {Part{{-Inner, Front + 0.1f}, {StairLeft, Back - 0.1f}},
             Part{{StairLeft, Front + 0.1f}, {Inner, OpeningStart}},
             Part{{StairLeft, StairTop}, {Inner, Back - 0.1f}}}) {
        room.Box({250, 246, 238}, {from.x, Ceiling, from.y}, {to.x, Storey - 0.05f, to.y}, 0);
        AddPlanks(room, Planks, from, to, Storey);
        room.Solid({from.x, Ceiling, from.y}, {to.x, Storey, to.y}, WallLayer);
    }
}

void AddLowerRoom(const Site& floor, Household& household) {
    constexpr float Inner = Side - WallThickness;
    const Site room = floor.Rooms();
    AddPlanks(room, {198, 158, 118}, {-Side + 0.1f, Front + 0.1f}, {Side - 0.1f, Back - 0.1f}, 0);
    AddKitchen(room.At({-Inner + 0.31f, 0, 1.3f}, -90), Dusk, 2.4f);
    const Site table = room.At({0.85f, 0, -2.75f});
    AddRoundTable(table, 0.48f);
    AddPendant(table.At({0, Ceiling, 0}), Terracotta, 0.75f);
    for (const float side : {-1.0f, 1.0f}) {
        const Site chair = table.At({side * 0.72f, 0, 0}, side * 90);
        AddChair(chair, Walnut);
        household.AddSeat(chair, side < 0 ? "chair-1" : "chair-2", {side * 0.7f, 0, 0});
    }
    const Site sofa = room.At({0.55f, 0, Back - WallThickness - 0.48f});
    AddSofa(sofa, Mustard, 1.9f);
    household.AddSeat(sofa.At({-0.37f, 0, -0.22f}), "sofa-left");
    household.AddSeat(sofa.At({0.37f, 0, -0.22f}), "sofa-right");
    AddRug(room.At({0.5f, 0, 2.6f}), Dusk, {2, 1.5f});
    AddPicture(room.At({0.55f, 1.75f, Back - WallThickness}), Terracotta, {1.1f, 0.7f});
    AddHouseplant(room.At({-2.55f, 0, -0.7f}), 1.2f);
}

void AddUpperRoom(const Site& floor, Household& household) {
    constexpr float Inner = Side - WallThickness;
    const Site room = floor.Rooms();
    AddCeiling(floor, {-Side, Front}, {Side, Back}, Attic - 0.01f);
    household.AddBed(room.At({-Inner + 1.14f, 0, -1.7f}, -90), Sage);
    AddChest(room.At({-Inner + 0.3f, 0, -0.55f}, -90), Oak, 0.5f, 0.5f);
    AddBookcase(room.At({0.35f, 0, Back - WallThickness - 0.18f}), 1.3f, 1.9f);
    AddRoundRug(room.At({0.35f, 0, 0.4f}), Rose, 0.9f);
    const Site desk = room.At({0, 0, Front + 0.62f});
    AddTable(desk, {1.5f, 0.62f});
    const Site chair = desk.At({0, 0, 0.62f});
    AddChair(chair, Walnut);
    household.AddSeat(chair, "desk", {0.75f, 0, 0.2f});
    household.AddRadio(desk.At({0.42f, 0.74f, 0.05f}, 205), AssetOf(BuildHouseSamba).Id());
    AddHouseplant(room.At({2.4f, 0, -3.3f}), 1.3f);
    AddFloorLamp(room.At({-2.55f, 0, 1.7f}), Linen);
}

}

void BuildTownHouse(SceneNode& house) {
    Building building(house);
    Household household(building);
    const Site floor = Site(building).At({0, Foot, 0});
    const Site ground = Site(building).Around();
    const Site upper = floor.At({0, Storey, 0});
    ground.Box(Stone, {-Side - 0.1f, -0.1f, Front - 0.1f}, {Side + 0.1f, Foot - 0.06f, Back + 0.1f}, 0.04f)
        .Solid({-Side - 0.1f, -0.2f, Front - 0.1f}, {Side + 0.1f, Foot, Back + 0.1f});
    AddLowerWalls(floor, household);
    AddUpperWalls(upper);
    AddTop(floor);
    AddAwning(floor.At({-Side, 0, Front}), 2.6f, 5.4f);
    AddUpperFloor(floor);
    AddStairs(floor);
    AddLowerRoom(floor, household);
    AddUpperRoom(upper, household);
    const Vector3 lift(-1.95f, 0, Back - WallThickness);
    household.AddElevator(floor.Rooms().At(lift), upper.Rooms().At(lift));

    AddSteps(floor.Around().At({-1.9f, 0, Front - 0.08f}), Stone, 1.7f, Foot, 2, 0.45f);
    AddPot(ground.At({-0.6f, 0, Front - 0.32f}), Dusk, 1.1f);
    AddPot(ground.At({-2.95f, 0, Front - 0.32f}), Dusk, 1.1f);
    const Site bench = ground.At({1.4f, 0, Front - 1.3f});
    AddGardenBench(bench, Door, 1.5f);
    household.AddSeat(bench.At({-0.35f, 0, 0}), "bench-left");
    household.AddSeat(bench.At({0.35f, 0, 0}), "bench-right");

    household.SetExit(ground.At({-1.9f, 0, -6}));
    household.SetInside(floor, {Bounds::Between({-Side, 0, Front}, {Side, Ceiling, Back}),
                                   Bounds::Between({-Side, Ceiling, Front}, {Side, Storey + Attic, Back})});
    household.Finish(Color32(206, 122, 104));
}

}
