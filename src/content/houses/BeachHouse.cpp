#include "content/building/Furniture.h"
#include "content/building/Roofs.h"
#include "content/building/Walls.h"
#include "content/houses/Household.h"
#include "content/houses/Houses.h"
#include "content/items/AudioItems.h"
#include "physics/BoxCollider.h"

namespace Content {

using namespace Engine;
using namespace Tone;

namespace {

constexpr Color32 Shingles(124, 148, 158);
constexpr Color32 Driftwood(206, 180, 146);
constexpr Color32 Shell(232, 238, 232);
constexpr Color32 Door(236, 132, 102);

constexpr float Side = 4;
constexpr float Deck = -5.1f;
constexpr float Front = -1.5f;
constexpr float Back = 4.4f;
constexpr float Depth = Back - Front;
// Height of the floor: the house stands on posts, above the highest tide.
constexpr float Foot = 1.2f;
constexpr float Height = 2.7f;
// The x position of the wall between living room and bedroom.
constexpr float Middle = 1.1f;
constexpr float StairMiddle = 2.3f;

void AddPosts(const Site& ground) {
    for (const float x : {-Side + 0.15f, -1.35f, 1.35f, Side - 0.15f}) {
        for (const float z : {Deck + 0.15f, Front, 1.5f, Back - 0.15f})
            ground.At({x, 0, z}).Cylinder(Varied(Driftwood, static_cast<int>(x * 7 + z * 3), 0.08f), 0.13f,
                -0.1f, Foot - 0.1f, 0.02f, 10);
    }
    // Braces at the sides and in front.
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (Side - 0.15f);
        for (const auto& [from, to] :
            {std::pair(Deck + 0.15f, Front), std::pair(Front, 1.5f), std::pair(1.5f, Back - 0.15f)}) {
            const Vector3 start(x, 0.12f, from);
            const Vector3 end(x, Foot - 0.25f, to);
            ground.Hexahedron(Driftwood,
                {start + Vector3(-0.03f, -0.05f, 0), start + Vector3(0.03f, -0.05f, 0),
                    start + Vector3(-0.03f, 0.05f, 0), start + Vector3(0.03f, 0.05f, 0),
                    end + Vector3(-0.03f, -0.05f, 0), end + Vector3(0.03f, -0.05f, 0),
                    end + Vector3(-0.03f, 0.05f, 0), end + Vector3(0.03f, 0.05f, 0)},
                0.01f);
        }
    }
    ground.Box({96, 84, 78}, {-Side + 0.5f, -0.05f, Deck + 0.6f}, {Side - 0.5f, Foot - 0.2f, Back - 0.4f}, 0)
        .Box(Driftwood, {-Side, Foot - 0.26f, Deck}, {Side, Foot - 0.07f, Back + 0.05f}, 0.03f)
        .Solid({-Side, -0.2f, Deck}, {Side, Foot, Back + 0.05f});
}

void AddShell(const Site& floor, Household& household) {
    const Rect door{3.75f, 0, 1.2f, 2.15f};
    const Rect view{0.6f, 0.55f, 2.5f, 1.6f};
    const Rect bedroom{5.75f, 0.85f, 1.5f, 1.25f};
    const Site front = floor.At({-Side, 0, Front});
    AddWall(front, {2 * Side, Height, {door}, {view, bedroom}, Shell});
    AddBoards(front, 2 * Side, 0, Height, {door, view, bedroom});
    AddDoorFrame(front, door);
    AddWindow(front, view, {.Columns = 3, .Rows = 1});
    AddWindow(front, bedroom, {.Columns = 2, .Rows = 1});
    household.AddFrontDoor(front.At({door.X, 0, WallThickness / 2}), {door.Width, door.Height}, Door);
    household.AddBell(front.At({door.Max().x + 0.34f, 1.2f, -0.05f}));
    household.AddKeyBox(front.Rooms().At({door.X - 0.36f, 1.45f, WallThickness}, 180));

    const Rect side{2.3f, 0.8f, 1.6f, 1.3f};
    for (const Site& wall : {floor.At({-Side, 0, Back}, 90), floor.At({Side, 0, Front}, -90)}) {
        AddWall(wall, {Depth, Height, {}, {side}, Shell});
        AddBoards(wall, Depth, 0, Height, {side});
        AddWindow(wall, side, {.Columns = 2, .Rows = 1, .Shutters = Door});
    }
    const Rect kitchen{5, 1.15f, 1.4f, 0.95f};
    const Site back = floor.At({Side, 0, Back}, 180);
    AddWall(back, {2 * Side, Height, {}, {kitchen}, Shell, true});
    AddBoards(back, 2 * Side, 0, Height, {kitchen});
    AddWindow(back, kitchen, {.Columns = 2, .Rows = 1});
    for (const float x : {-Side, Side}) {
        for (const float z : {Front, Back})
            floor.Box(White, {x - 0.08f, -0.05f, z - 0.08f}, {x + 0.08f, Height, z + 0.08f}, 0.02f);
    }
}

// The roof covers a part of the deck.
void AddTop(const Site& floor) {
    constexpr float Start = Front - 1.9f;
    constexpr float Half = (Back - Start) / 2;
    const Site eaves = floor.At({0, Height, Start + Half});
    AddGableRoof(eaves, {.Half = {Side, Half}, .Rise = 1.9f, .Eaves = 0.6f, .Tiles = Shingles});
    floor.Box(White, {-Side, Height - 0.2f, Start}, {Side, Height + 0.02f, Start + 0.18f}, 0.03f)
        .Sheet({-Side, Height - 0.03f, Front}, {2 * Side, 0, 0}, {0, 0, Start - Front}, White)
        .Solid({-Side, Height - 0.03f, Start}, {Side, Height + 0.1f, Front}, WallLayer);
    for (const float side : {-1.0f, 1.0f})
        floor.Box(White, {side * (Side - 0.08f) - 0.08f, Height - 0.2f, Start},
            {side * (Side - 0.08f) + 0.08f, Height, Front}, 0.02f);
    for (const float x : {-Side + 0.12f, 0.95f, Side - 0.12f})
        floor.At({x, 0, Start + 0.09f})
            .AsThing()
            .SolidBox(White, {-0.07f, 0, -0.07f}, {0.07f, Height - 0.18f, 0.07f});
    // An ornament in the gable: a sun with rays.
    const Site gable = floor.At({0, Height + 0.28f, Start - 0.01f});
    for (int i = 0; i < 7; ++i)
        gable.Tilted({0, 0, 25.7f * static_cast<float>(i) - 77})
            .Box(White, {-0.045f, 0.42f, -0.05f}, {0.045f, 1.08f, 0.02f}, 0.015f);
    gable.Tilted({90, 0, 0}).Cylinder(Mustard, 0.32f, -0.02f, 0.06f, 0.02f, 24);
}

void AddDeck(const Site& floor, Household& household) {
    AddPlanks(floor, Driftwood, {-Side - 0.05f, Deck - 0.05f}, {Side + 0.05f, Front}, 0, 0.24f);
    constexpr float Gate = 0.9f;
    AddRailing(floor.At({-Side + 0.05f, 0, Deck + 0.05f}), StairMiddle - Gate + Side - 0.05f);
    AddRailing(floor.At({StairMiddle + Gate, 0, Deck + 0.05f}), Side - StairMiddle - Gate - 0.05f);
    for (const float x : {-Side + 0.05f, Side - 0.05f})
        AddRailing(floor.At({x, 0, Front - 0.1f}, 90), Front - Deck - 0.15f);
    AddSteps(floor.At({StairMiddle, 0, Deck - 0.05f}), Driftwood, 2 * Gate, Foot, 6, 0.34f);
    int number = 0;
    for (const float x : {-2.9f, -1.5f}) {
        const Site lounger = floor.At({x, 0, -3.9f});
        AddLounger(lounger, ++number == 1 ? Door : Shingles);
        // Players sit on its end, so that their legs hang before it, but it can be tapped anywhere.
        constexpr float End = 0.57f;
        const auto surface = household
                                 .AddSeat(lounger.At({0, -0.12f, -End}), fmt::format("lounger-{}", number),
                                     {0.72f, 0.12f, End})
                                 .Get<BoxCollider>();
        surface->SetCenter({0, 0.1f, -End});
        surface->SetSize({0.7f, 0.6f, 1.9f});
    }
    AddPot(floor.At({1.95f, 0, Front - 0.45f}), Shingles);
    // Surfboards lean on the house.
    constexpr std::array Boards = {Door, Mustard, Color32(118, 176, 178)};
    for (std::size_t i = 0; i < Boards.size(); ++i) {
        const Site board = floor.Outside()
                               .At({-Side - 0.32f, -0.15f, 3.7f - 0.75f * static_cast<float>(i)}, 90)
                               .Tilted({7, 0, 0});
        board.At({0, 1.05f, 0})
            .Ellipsoid(Boards[i], {0.28f, 1.1f, 0.045f}, 16)
            .Box(White, {-0.02f, -0.95f, -0.05f}, {0.02f, 0.95f, 0.02f}, 0.01f);
    }
}

void AddRooms(const Site& floor, Household& household) {
    constexpr float Inner = Side - WallThickness;
    const Site room = floor.Rooms();
    AddPlanks(room, {224, 200, 168}, {-Side + 0.1f, Front + 0.05f}, {Side - 0.1f, Back - 0.1f}, 0, 0.24f);
    AddCeiling(floor, {-Side, Front}, {Side, Back}, Height - 0.01f);
    AddPartition(floor.At({Middle, 0, Back - WallThickness}, 90),
        {Depth - 2 * WallThickness, Height, {{3.35f, 0, 1.1f, 2.1f}}, {}, Shell});

    const Site sofa = room.At({-1.8f, 0, 1.05f});
    AddSofa(sofa, {118, 176, 178}, 2);
    household.AddSeat(sofa.At({-0.4f, 0, -0.22f}), "sofa-left");
    household.AddSeat(sofa.At({0.4f, 0, -0.22f}), "sofa-right");
    AddRoundRug(room.At({-1.8f, 0, -0.2f}), Door, 0.85f);
    AddKitchen(room.At({-1.7f, 0, Back - WallThickness - 0.31f}), White, 2.6f);
    AddPendant(room.At({-1.7f, Height, 2.6f}), Driftwood, 0.5f);
    AddHouseplant(room.At({-Inner + 0.35f, 0, -0.9f}), 1.3f);
    const Site chest = room.At({-Inner + 0.26f, 0, 2.7f}, -90);
    AddChest(chest, Shingles, 0.9f, 0.72f);
    household.AddRadio(chest.At({0, 0.76f, 0}), AssetOf(BuildHouseSamba).Id());

    household.AddBed(room.At({2.75f, 0, Back - WallThickness - 1.15f}), Door);
    AddRug(room.At({2.3f, 0, 0.6f}), Shingles, {1.5f, 1});
    AddChest(room.At({Inner - 0.27f, 0, 0.1f}, 90), Driftwood, 1.1f, 0.9f);
    AddPicture(room.At({2.75f, 1.75f, Back - WallThickness}), {150, 200, 210}, {1, 0.62f});
}

}

void BuildBeachHouse(SceneNode& house) {
    Building building(house);
    Household household(building);
    const Site floor = Site(building).At({0, Foot, 0});
    const Site ground = Site(building).Around();
    AddPosts(ground);
    AddShell(floor, household);
    AddTop(floor);
    AddDeck(floor.Around(), household);
    AddRooms(floor, household);
    household.AddNameSign(ground.At({-1.9f, 0, -7.7f}));
    household.SetExit(ground.At({StairMiddle, 0, -7.9f}));
    household.SetInside(floor, {Bounds::Between({-Side, 0, Front}, {Side, Height, Back})});
    household.Finish(Color32(176, 214, 212));
}

}
