#include "content/things/Cafe.h"

#include "audio/triggers/SpatialMusicTrigger.h"
#include "content/building/RoomLight.h"
#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/sounds/Tunes.h"
#include "content/things/Dispensers.h"
#include "content/things/Seats.h"
#include "content/things/Switched.h"
#include "content/things/Workplace.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/ui/WorldText.h"
#include "physics/BoxCollider.h"
#include "things/pads/TeleportPoint.h"
#include "things/switches/CommandBasedToggle.h"
#include "things/switches/InteractionToggle.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

constexpr Color32 Plaster(242, 226, 196);
constexpr Color32 Boards(176, 132, 96);
constexpr Color32 Dark(74, 62, 66);

constexpr float Width = 5;
constexpr float Depth = 3.4f;
constexpr float Height = 3;

// --- Awning ---

// Rolled out, the cloth doesn't reach the wishes over the guests' heads.
constexpr Vector3 RolledOut(1, 1, 5);

void BuildRollOut(AnimationClip& clip) {
    clip.Stretch("Cloth", {{0, Vector3(1)}, {1.4f, RolledOut}});
}

void BuildRollIn(AnimationClip& clip) {
    clip.Stretch("Cloth", {{0, RolledOut}, {1.4f, Vector3(1)}});
}

void BuildAwningController(AnimatorController& controller) {
    BuildSwitchController(controller, {AssetOf(BuildRollOut), AssetOf(BuildRollIn)});
}

// The cloth is rolled in at first: a narrow strip below the roof.
Handle<Quenlow::Zimbary::InteractionReceiver> AddAwning(SceneNode& cafe) {
    constexpr int Stripes = 9;
    constexpr float Strip = 0.15f;
    constexpr float StripeWidth = (Width + 0.2f) / Stripes;
    SceneNode& awning = cafe.AddChild("Awning");
    awning.Transform().SetLocalPosition({0, 2.84f, -Depth / 2 - 0.12f});
    AddShape(awning, "Roll", Part<Primitives>().Cylinder(), Dark,
        {{0, 0.02f, 0}, {0.2f, Width + 0.3f, 0.2f}, {0, 0, 90}});
    SceneNode& cloth = awning.AddChild("Cloth");
    cloth.Transform().SetLocalEuler({-9, 0, 0});
    for (int i = 0; i < Stripes; ++i) {
        const float x = (static_cast<float>(i) - (Stripes - 1) / 2.0f) * StripeWidth;
        AddBox(cloth, "Stripe", i % 2 == 0 ? Clay : White, {{x, 0, -Strip / 2}, {StripeWidth, 0.03f, Strip}});
    }
    // Its outline is that of the cloth when it is rolled out.
    cloth.Transform().SetLocalScale(RolledOut);
    AsThing(awning);
    cloth.Transform().SetLocalScale(Vector3(1));
    return MakeSwitched(awning, "cafe-awning", AssetOf(BuildAwningController), AssetOf(BuildRattle));
}

void AddCrank(SceneNode& cafe, const Handle<Quenlow::Zimbary::InteractionReceiver>& awning) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    SceneNode& crank = cafe.AddChild("Crank");
    crank.Transform().SetLocalPosition({Width / 2 - 0.1f, 1.35f, -Depth / 2 - 0.12f});
    HangOn(*cafe.FindDescendant("DoorSide"), crank);
    AddShape(crank, "Wheel", disc, Dark, {{0, 0, 0}, {0.42f, 0.06f, 0.42f}, {90, 0, 0}});
    AddShape(crank, "Hub", disc, Clay, {{0, 0, -0.04f}, {0.16f, 0.08f, 0.16f}, {90, 0, 0}});
    AddBox(crank, "Handle", Wood, {{0.14f, 0.1f, -0.12f}, {0.06f, 0.06f, 0.2f}});
    crank.Add<BoxCollider>().SetSize({0.5f, 0.5f, 0.3f});
    auto& toggle = crank.Add<WorldInteractions::CommandBasedToggle>();
    toggle._command = Ref(&AssetOf(BuildAwningCommand));
    toggle._receivers = {awning};
}

// --- House ---

constexpr float SideWall = Width / 2 - 0.1f;
constexpr float BackWall = Depth / 2 - 0.1f;

// Adds a wall that the player's camera does not pass. Where it looks through the wall, it hides it whole.
SceneNode& AddWall(SceneNode& cafe, const char* name, const Color32& color, const Place& place) {
    SceneNode& wall = MakeSolid(AddBox(cafe, name, color, place));
    wall.SetLayer(WallLayer);
    AsThing(wall, Noticed::ByColliders);
    return wall;
}

void AddWalls(SceneNode& cafe) {
    constexpr float side = SideWall;
    constexpr float front = -BackWall;
    SceneNode& room = cafe.AddChild("Room");
    MakeSolid(AddBox(room, "Floor", Boards, {{0, 0.06f, 0}, {Width + 0.14f, 0.12f, Depth + 0.14f}}));
    const SceneNode& back = AddWall(cafe, "Back", Plaster, {{0, Height / 2, -front}, {Width, Height, 0.2f}});
    const SceneNode& musicSide =
        AddWall(cafe, "MusicSide", Plaster, {{-side, Height / 2, 0}, {0.2f, Height, Depth - 0.4f}});
    // This side has a doorway to the garden.
    const SceneNode& doorSide =
        AddWall(cafe, "DoorSide", Plaster, {{side, Height / 2, -0.95f}, {0.2f, Height, 1.1f}});
    HangOn(doorSide, AddWall(cafe, "Side", Plaster, {{side, Height / 2, 1.1f}, {0.2f, Height, 0.8f}}));
    HangOn(doorSide, AddWall(cafe, "Lintel", Plaster, {{side, 2.6f, 0.15f}, {0.2f, 0.8f, 1.1f}}));
    // Without it, the wall would come back whenever one sees the player through the doorway. It is on the
    // inner side, so that it doesn't notice who stands before the doorway in the garden.
    SceneNode& opening = cafe.AddChild("Opening");
    opening.SetLayer(WallLayer);
    opening.Transform().SetLocalPosition({side - 0.09f, 1.1f, 0.15f});
    HangOn(doorSide, opening);
    auto& gap = opening.Add<BoxCollider>();
    gap.SetTrigger(true);
    gap.SetSize({0.02f, 2.2f, 1.1f});
    // The front is open above the counter, where guests order.
    MakeSolid(AddBox(cafe, "Counter", Leaf, {{0, 0.6f, front + 0.02f}, {Width - 0.4f, 1, 0.16f}}));
    MakeSolid(AddBox(room, "Top", Boards, {{0, 1.13f, front - 0.05f}, {Width - 0.3f, 0.07f, 0.55f}}));
    // The menu hangs where guests order.
    AddBox(cafe, "Frame", White, {{-1.5f, 0.58f, front - 0.06f}, {1.24f, 0.78f, 0.06f}});
    AddBox(cafe, "Slate", Dark, {{-1.5f, 0.58f, front - 0.06f}, {1.12f, 0.66f, 0.1f}});
    // High enough to show the guests' wishes to whoever works inside.
    SceneNode& beam = cafe.AddChild("Beam");
    beam.Transform().SetLocalPosition({0, 2.9f, front});
    AddBox(beam, "Wood", Plaster, {{0, 0, 0}, {Width - 0.4f, 0.2f, 0.18f}});
    AsThing(beam);
    for (const SceneNode* const wall : {&musicSide, &doorSide}) {
        const float x = wall->Transform().LocalPosition().x;
        HangOn(*wall, AddWall(cafe, "Post", Plaster, {{x, Height / 2, front}, {0.2f, Height, 0.22f}}));
    }

    for (const float x : {-1.2f, 1.2f}) {
        HangOn(back, AddBox(cafe, "Frame", White, {{x, 1.7f, -front + 0.1f}, {1, 1.1f, 0.1f}}));
        HangOn(back, AddBox(cafe, "Window", Glass, {{x, 1.7f, -front + 0.1f}, {0.8f, 0.9f, 0.16f}}));
    }

    for (const float height : {1.3f, 1.8f})
        HangOn(back, AddBox(room, "Shelf", Boards, {{-0.6f, height, -front - 0.25f}, {2.6f, 0.05f, 0.3f}}));
    for (int i = 0; i < 8; ++i) {
        constexpr std::array Cups = {White, Clay, Water, Leaf};
        const float x = -1.7f + 0.31f * static_cast<float>(i);
        HangOn(back, AddShape(room, "Cup", Part<Primitives>().Cylinder(),
                         Cups[static_cast<std::size_t>(i * 3 + i / 4) % 4],
                         {{x, i % 2 == 0 ? 1.4f : 1.9f, -front - 0.25f}, {0.13f, 0.15f, 0.13f}}));
    }
    MoveIndoors(room);
}

// Lines the walls and the ceiling on the inside, in the warm light of rooms: the sun never gets there.
void AddLining(SceneNode& cafe) {
    constexpr Color32 Cream(248, 234, 208);
    constexpr float Floor = 0.12f;
    // The corner of the room at its ceiling, slightly in front of the walls.
    constexpr Vector3 Corner(Width / 2 - 0.205f, Height - 0.005f, Depth / 2 - 0.205f);
    const Vector3 up(0, Corner.y - Floor, 0);
    const EdgeShade shade = EdgeShade::All(0.16f);
    const std::array doorway{Rect(Corner.z - 0.7f, 0, 1.1f, 2.2f - Floor)};
    Building building(cafe);
    const Site room = Site(building).Rooms();
    // Each side vanishes together with the wall behind it.
    const auto onWall = [&](const char* name) {
        const Vector3 wall = cafe.FindDescendant(name)->Transform().LocalPosition();
        return room.At(wall).AsThing().At(-wall);
    };
    onWall("Back").Sheet({-Corner.x, Floor, Corner.z}, {2 * Corner.x, 0, 0}, up, Cream, shade);
    onWall("MusicSide").Sheet({-Corner.x, Floor, -Corner.z}, {0, 0, 2 * Corner.z}, up, Cream, shade);
    onWall("DoorSide").Sheet({Corner.x, Floor, Corner.z}, {0, 0, -2 * Corner.z}, up, Cream, shade, doorway);
    // The counter, up to its top.
    room.Sheet({Corner.x, Floor, 0.11f - BackWall}, {-2 * Corner.x, 0, 0}, {0, 0.97f, 0}, Leaf, shade);
    room.Sheet({-Corner.x, Corner.y, Corner.z}, {2 * Corner.x, 0, 0}, {0, 0, -2 * Corner.z}, White, shade);
    Show(cafe, "Lining", building.Rooms, IndoorPaint()).SetCastsShadows(false);
    SceneNode& air = cafe.AddChild("Air");
    air.SetLayer(UntouchableLayer);
    air.Add<RoomLight>();
    auto& volume = air.Add<BoxCollider>();
    volume.SetTrigger(true);
    volume.SetCenter({0, Height / 2, 0});
    volume.SetSize({2 * Corner.x, Height, 2 * Corner.z});
}

void AddSign(SceneNode& roof) {
    SceneNode& sign = roof.AddChild("Sign");
    sign.Transform().SetLocalPosition({0, Height + 0.72f, -Depth / 2 - 0.24f});
    AddBox(sign, "Board", Dark, {{0, 0, 0}, {1.9f, 0.56f, 0.08f}});
    AsThing(sign);
    auto& text = sign.AddChild("Text").Add<WorldText>();
    text.Transform().SetLocalPosition({0, 0, -0.06f});
    text.SetSize({1.8f, 0.5f});
    text.SetFontSize(0.4f);
    text.SetText("Café");
    text.SetColor(Plaster);
    text.SetAlignment(Alignment::MiddleCenter);
}

void AddGramophone(SceneNode& cafe) {
    auto& shapes = Part<Primitives>();
    SceneNode& gramophone = cafe.AddChild("Gramophone");
    gramophone.Transform().SetLocalPosition({-1.6f, 1.17f, -Depth / 2 + 0.1f});
    // Without colliders, a tap would reach what stands behind the gramophone. They have its shape, so that
    // what is put down on it doesn't hang in the air.
    MakeSolid(AddBox(gramophone, "Box", Wood, {{0, 0.1f, 0}, {0.4f, 0.2f, 0.34f}}));
    AddShape(gramophone, "Record", shapes.Cylinder(), Dark, {{0, 0.215f, 0}, {0.3f, 0.02f, 0.3f}});
    AddBox(gramophone, "Arm", Stone, {{0.16f, 0.33f, 0.12f}, {0.04f, 0.3f, 0.04f}});
    // The horn is made of discs that get wider.
    for (int i = 0; i < 5; ++i) {
        const float step = static_cast<float>(i);
        MakeSolid(AddShape(gramophone, "Horn", shapes.Cylinder(), {214, 168, 90},
            {{0.16f - 0.03f * step, 0.46f + 0.045f * step, 0.1f - 0.06f * step},
                {0.07f + 0.018f * step * step, 0.06f, 0.07f + 0.018f * step * step}, {-52, 25, 0}}));
    }
    MoveIndoors(gramophone);
    AsThing(gramophone);
    gramophone.Add<Audio::SpatialMusicTrigger>()._audioData = Ref(&AssetOf(BuildGramophone));
}

// --- Garden ---

void BuildOpen(AnimationClip& clip) {
    clip.Turn("Left", {{0, FromEuler(0, 0, 0)}, {0.8f, FromEuler(0, -95, 0)}});
    clip.Turn("Right", {{0, FromEuler(0, 0, 0)}, {0.8f, FromEuler(0, 95, 0)}});
}

void BuildClose(AnimationClip& clip) {
    clip.Turn("Left", {{0, FromEuler(0, -95, 0)}, {0.8f, FromEuler(0, 0, 0)}});
    clip.Turn("Right", {{0, FromEuler(0, 95, 0)}, {0.8f, FromEuler(0, 0, 0)}});
}

void BuildGateController(AnimatorController& controller) {
    BuildSwitchController(controller, {AssetOf(BuildOpen), AssetOf(BuildClose)});
}

// Adds a fence from one point to another, with a single collider.
BoxCollider& AddPales(SceneNode& parent, const Vector3& from, const Vector3& to) {
    constexpr float Gap = 0.24f;
    SceneNode& fence = parent.AddChild("Fence");
    const float length = Distance(from, to);
    fence.Transform().SetLocalPosition((from + to) / 2.0f);
    fence.Transform().SetLocalRotation(LookRotation(to - from) * FromEuler(0, -90, 0));
    for (const float height : {0.3f, 0.72f})
        AddBox(fence, "Rail", White, {{0, height, 0}, {length, 0.07f, 0.05f}});
    const int count = static_cast<int>(length / Gap);
    for (int i = 0; i <= count; ++i) {
        const float x = (static_cast<float>(i) / static_cast<float>(count) - 0.5f) * (length - 0.09f);
        AddBox(fence, "Pale", White, {{x, 0.48f, 0}, {0.09f, 0.96f, 0.08f}});
    }
    auto& obstacle = fence.Add<BoxCollider>();
    obstacle.SetCenter({0, 0.48f, 0});
    obstacle.SetSize({length, 0.96f, 0.1f});
    return obstacle;
}

void AddGarden(SceneNode& cafe) {
    constexpr float Side = Width / 2;
    constexpr float End = Side + 4.2f;
    constexpr float Front = -Depth / 2;
    constexpr float Gate = 1.6f;
    constexpr float GateMiddle = (Side + End) / 2;
    SceneNode& garden = cafe.AddChild("Garden");
    MakeSolid(
        AddBox(garden, "Gravel", {226, 216, 196}, {{GateMiddle, 0.02f, 0}, {End - Side, 0.06f, Depth}}));
    AddPales(garden, {Side, 0, Front}, {GateMiddle - Gate / 2, 0, Front});
    AddPales(garden, {GateMiddle + Gate / 2, 0, Front}, {End, 0, Front});
    AddPales(garden, {End, 0, Front}, {End, 0, -Front});
    AddPales(garden, {End, 0, -Front}, {Side, 0, -Front});

    SceneNode& chairs = garden.AddChild("Chairs");
    // Along the outer fence, so that the way from the gate to the door is free, and the lamps don't hide a
    // player beside the apron from his camera.
    chairs.Transform().SetLocalPosition({End - 0.85f, 0.05f, -0.35f});
    chairs.Transform().SetLocalRotation(FromEuler(0, 90, 0));
    BuildLampChairs(chairs);

    SceneNode& gate = garden.AddChild("Gate");
    gate.Transform().SetLocalPosition({GateMiddle, 0, Front});
    for (const float side : {-1.0f, 1.0f}) {
        SceneNode& leaf = gate.AddChild(side < 0 ? "Left" : "Right");
        leaf.Transform().SetLocalPosition({side * Gate / 2, 0, 0});
        leaf.Add<SolidWhileClosed>()._collider =
            AddPales(leaf, {0, 0, 0}, {-side * (Gate / 2 - 0.03f), 0, 0});
        AddBox(gate, "Post", Stone, {{side * (Gate / 2 + 0.07f), 0.6f, 0}, {0.14f, 1.2f, 0.14f}});
    }
    auto& receiver = MakeSwitched(gate, "cafe-gate", AssetOf(BuildGateController), AssetOf(BuildCreak));

    // The sensor covers both sides of the gate.
    SceneNode& sensor = garden.AddChild("Sensor");
    sensor.SetLayer(UntouchableLayer);
    sensor.Transform().SetLocalPosition({GateMiddle, 1, Front});
    auto& volume = sensor.Add<BoxCollider>();
    volume.SetTrigger(true);
    volume.SetSize({Gate + 0.4f, 2, 3.2f});
    sensor.Add<Entities::Behaviours::EntityBehaviour>()._id = "cafe-gate-sensor";
    sensor.Add<WorldInteractions::InteractionToggle>()._receivers = {receiver};
}

// --- Roof ---

// Adds the roof, which vanishes together with all that is on it.
SceneNode& AddRoof(SceneNode& cafe) {
    constexpr float Top = Height + 0.2f;
    const float x = Width / 2 + 0.2f;
    const float z = Depth / 2 + 0.2f;
    SceneNode& roof = cafe.AddChild("Roof");
    AsThing(roof, Noticed::ByColliders);
    MakeSolid(AddBox(roof, "Boards", Boards, {{0, Height + 0.1f, 0}, {2 * x, 0.2f, 2 * z}}))
        .SetLayer(WallLayer);
    const auto addParapet = [&](const Vector3& position, const Vector3& size) {
        MakeSolid(AddBox(roof, "Parapet", Plaster, {position, size}));
    };
    addParapet({0, Top + 0.3f, -z + 0.06f}, {2 * x, 0.6f, 0.12f});
    addParapet({0, Top + 0.3f, z - 0.06f}, {2 * x, 0.6f, 0.12f});
    addParapet({-x + 0.06f, Top + 0.3f, 0}, {0.12f, 0.6f, 2 * z - 0.24f});
    addParapet({x - 0.06f, Top + 0.3f, 0}, {0.12f, 0.6f, 2 * z - 0.24f});

    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    SceneNode& table = roof.AddChild("Table");
    table.Transform().SetLocalPosition({1.4f, Top, 0.3f});
    MakeSolid(AddShape(table, "Plate", disc, White, {{0, 0.74f, 0}, {0.9f, 0.05f, 0.9f}}));
    AddShape(table, "Pole", disc, Wood, {{0, 1.2f, 0}, {0.07f, 2.4f, 0.07f}});
    // The parasol is made of discs that get narrower.
    for (int i = 0; i < 6; ++i) {
        const float step = static_cast<float>(i);
        AddShape(table, "Shade", disc, i % 2 == 0 ? Clay : White,
            {{0, 2.05f + 0.08f * step, 0}, {2.3f - 0.4f * step, 0.081f, 2.3f - 0.4f * step}});
    }
    AsThing(table);
    return roof;
}

// Adds plants along the parapet and stools around the table, so that the terrace is recognizable from below.
void AddTerrace(SceneNode& top) {
    constexpr float Top = Height + 0.2f;
    Building building(top.AddChild("Terrace"));
    const Site roof = Site(building).At({0, Top, 0});
    const auto addPlants = [&](const Vector3& middle, float length, float degrees) {
        const Site box = roof.At(middle, degrees);
        box.Box(Wood, {-length / 2, 0, -0.13f}, {length / 2, 0.22f, 0.13f}, 0.02f);
        const int count = static_cast<int>(length / 0.3f);
        for (int i = 0; i < count; ++i) {
            const float x = length * ((static_cast<float>(i) + 0.5f) / static_cast<float>(count) - 0.5f);
            box.At({x, 0.28f, 0})
                .Ellipsoid(i % 2 == 0 ? Leaves : Color32(118, 170, 104), {0.2f, 0.17f, 0.17f}, 8);
            box.At({x + 0.05f, 0.43f, i % 2 == 0 ? -0.08f : 0.04f})
                .Ellipsoid(i % 3 == 0 ? Color32(248, 196, 92) : Color32(226, 92, 92), Vector3(0.055f), 6);
        }
    };
    // Plants on both sides of the sign, and along the side towards the garden.
    for (const float side : {-1.0f, 1.0f})
        addPlants({side * 1.9f, 0.6f, -Depth / 2 - 0.14f}, 1.4f, 0);
    addPlants({Width / 2 + 0.14f, 0.6f, 0}, 3, 90);
    for (const float degrees : {20.0f, 140.0f, 260.0f}) {
        const Site stool = roof.At({1.4f, 0, 0.3f}, degrees).At({0, 0, -0.78f});
        stool.Cylinder(Wood, 0.05f, 0, 0.44f, 0.01f, 8).Cylinder(Clay, 0.2f, 0.44f, 0.52f, 0.03f, 12);
    }
    building.Finish();
}

// Adds a teleport pad at a place. Its visible plate, which triggers it, lies beside the place where players
// arrive, so that they don't return at once.
WorldInteractions::TeleportPoint& AddPad(SceneNode& parent, const Vector3& place, const Vector3& plate) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    SceneNode& pad = parent.AddChild("Pad");
    pad.SetLayer(UntouchableLayer);
    pad.Transform().SetLocalPosition(place);
    AddShape(pad, "Rim", disc, White, {plate + Vector3(0, 0.02f, 0), {1.1f, 0.06f, 1.1f}});
    AddShape(pad, "Plate", disc, Water, {plate + Vector3(0, 0.03f, 0), {0.9f, 0.06f, 0.9f}});
    auto& trigger = pad.Add<BoxCollider>();
    trigger.SetTrigger(true);
    trigger.SetCenter(plate + Vector3(0, 0.6f, 0));
    trigger.SetSize({0.6f, 1.2f, 0.6f});
    auto& point = pad.Add<WorldInteractions::TeleportPoint>();
    point._audioData = Ref(&AssetOf(BuildWhoosh));
    return point;
}

}

void BuildCafe(SceneNode& cafe) {
    AddWalls(cafe);
    AddLining(cafe);
    AddGramophone(cafe);
    AddWorkplace(cafe);
    // Until here, everything is under the roof.
    ClearOfSnow(cafe);
    AddCrank(cafe, AddAwning(cafe));
    AddGarden(cafe);
    SceneNode& roof = AddRoof(cafe);
    AddSign(roof);
    AddTerrace(roof);
    // So far from the menu that taps on the menu hardly ever reach the machine behind it.
    SceneNode& machine = cafe.AddChild("DrinksMachine");
    machine.Transform().SetLocalPosition({-Width / 2 - 1.6f, 0.04f, -1.1f});
    BuildDrinksMachine(machine);
    AsThing(machine);
    SceneNode& crate = cafe.AddChild("AppleCrate");
    crate.Transform().SetLocalPosition({1.2f, 0.02f, -Depth / 2 - 0.75f});
    BuildAppleCrate(crate);
    AsThing(crate);
    // Nobody who orders, works or sits down passes the lower plate. Players who walk on after a teleport walk
    // away from the plate beside them.
    auto& below = AddPad(cafe, {8.1f, 0.06f, -2.1f}, {0, 0, 1.8f});
    auto& above = AddPad(roof, {-0.8f, Height + 0.2f, 0.4f}, {-1.2f, 0, -1.5f});
    below._destination = above;
    above._destination = below;
}

}
