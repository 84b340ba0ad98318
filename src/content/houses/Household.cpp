#include "content/houses/Household.h"

#include "content/building/Furniture.h"
#include "content/building/RoomLight.h"
#include "content/building/Walls.h"
#include "content/items/AudioItems.h"
#include "content/things/Growth.h"
#include "content/things/Seats.h"
#include "content/things/Switched.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "physics/BoxCollider.h"
#include "things/houses/Buzzer.h"
#include "things/houses/devices/AudioToggle.h"
#include "things/houses/devices/Elevator.h"
#include "things/houses/HouseLocker.h"
#include "things/houses/HouseOccupantView.h"
#include "things/houses/OwnableHouse.h"
#include "things/items/AudioSourceController.h"
#include "things/property/Colorable.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Tone;
using Entities::Behaviours::EntityBehaviour;
using Entities::Clickable::InteractionCommand;
using Entities::Clickable::SerializedInteractionCommand;
using WorldInteractions::CommandBasedToggle;

namespace {

// --- Commands ---

void BuildDoorCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandDoor", "Open or close", Leaf);
}

void BuildFrontDoorCommand(SerializedInteractionCommand& command) {
    BuildDoorCommand(command);
    command._interactionDistance = StreetReach;
}

void BuildBellCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandBell", "Ring the bell", Clay);
}

void BuildLockCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandLock", "Lock or unlock my house", Clay);
}

void BuildMusicCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandMusic", "Music in my house", Leaf);
}

void BuildLiftCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandLift", "Take the lift", Leaf);
}

void BuildChannelCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandChannel", "Next channel", Leaf);
}

// --- Doors ---

void BuildOpening(AnimationClip& clip) {
    clip.Turn("Leaf", {{0, FromEuler(0, 0, 0)}, {0.55f, FromEuler(0, -98, 0)}});
}

void BuildClosing(AnimationClip& clip) {
    clip.Turn("Leaf", {{0, FromEuler(0, -98, 0)}, {0.55f, FromEuler(0, 0, 0)}});
}

void BuildDoorController(AnimatorController& controller) {
    BuildSwitchController(controller, {AssetOf(BuildOpening), AssetOf(BuildClosing)});
}

constexpr float LeafThickness = 0.06f;

// Builds the leaf of a door, with four panels on each side and two handles.
MeshBuilder ModelLeaf(const Vector2& size, const Color32& color) {
    MeshBuilder model;
    const auto add = [&](const Vector3& from, const Vector3& to, const Color32& paint, float bevel) {
        MeshBuilder::Corners corners;
        for (std::size_t i = 0; i < corners.size(); ++i)
            corners[i] = {
                (i & 1) != 0 ? to.x : from.x, (i & 2) != 0 ? to.y : from.y, (i & 4) != 0 ? to.z : from.z};
        model.AddHexahedron(corners, paint, bevel);
    };
    constexpr float Gap = 0.01f;
    constexpr float Half = LeafThickness / 2;
    add({Gap, Gap, -Half}, {size.x - Gap, size.y - Gap, Half}, color, 0.01f);
    const float middle = size.x / 2;
    for (const float side : {-1.0f, 1.0f}) {
        const float low = side * Half - 0.014f;
        const float high = side * Half + 0.014f;
        for (const Vector2& part : {Vector2(0.14f, 0.86f), Vector2(1.02f, size.y - 0.16f)}) {
            add({0.13f, part.x, low}, {middle - 0.05f, part.y, high}, Varied(color, 1, 0.1f), 0.012f);
            add({middle + 0.05f, part.x, low}, {size.x - 0.13f, part.y, high}, Varied(color, 1, 0.1f),
                0.012f);
        }
        const float knob = side * (Half + 0.05f);
        add({size.x - 0.1f, 0.94f, std::min(knob, 0.0f)}, {size.x - 0.06f, 0.98f, std::max(knob, 0.0f)},
            Mustard, 0.01f);
        add({size.x - 0.18f, 0.935f, knob - 0.015f}, {size.x - 0.055f, 0.985f, knob + 0.015f}, Mustard,
            0.012f);
    }
    return model;
}

// --- Parts of things ---

BoxCollider& AddBoxCollider(SceneNode& node, const Vector3& center, const Vector3& size) {
    auto& collider = node.Add<BoxCollider>();
    collider.SetCenter(center);
    collider.SetSize(size);
    return collider;
}

// Adds an entity that the house registers.
EntityBehaviour& AddPart(SceneNode& node, std::string id) {
    auto& entity = node.Add<EntityBehaviour>();
    entity._id = std::move(id);
    entity._manualRegister = true;
    return entity;
}

WorldText& AddLine(
    SceneNode& parent, const Vector3& position, const Vector2& size, float fontSize, bool isBold) {
    auto& text = parent.AddChild("Text").Add<WorldText>();
    text.Transform().SetLocalPosition(position);
    text.SetSize(size);
    text.SetFontSize(fontSize);
    text.SetBold(isBold);
    text.SetColor(Color32(250, 244, 230));
    text.SetAlignment(Alignment::MiddleCenter);
    return text;
}

constexpr Vector2 ScreenSize(1.28f, 0.72f);

// The quad of the television's screen, visible when looking along +z.
Ref<Mesh> MakeScreen() {
    const Vector2 half = ScreenSize / 2.0f;
    return Make<Mesh>(std::vector<Vector3>{{-half.x, -half.y, 0}, {-half.x, half.y, 0}, {half.x, half.y, 0},
                          {half.x, -half.y, 0}},
        std::vector<Vector3>(4, -Axis::Forward), std::vector<Vector2>{{0, 0}, {0, 1}, {1, 1}, {1, 0}},
        Mesh::Indices{0, 1, 2, 0, 2, 3});
}

}

Household::Household(Building& building)
    : _building(building)
    , _house(building.Node.Add<House>())
    , _lock(building.Node.Add<HouseLock>()) {
    SceneNode& root = building.Node;
    _house._entity = root.Add<EntityBehaviour>();
    root.Add<Entities::Behaviours::Colorable>()._colorableView = _house;
    root.Add<Quenlow::Zimbary::Gameplay::House::HouseOccupantView>();
    root.Add<Entities::Behaviours::OwnableHouse>();
    root.Add<Growth>()._radius = 5;
    root.Add<Entities::Behaviours::AudioSourceController>();
}

void Household::SetInside(const Site& site, const std::vector<Bounds>& storeys) {
    // A player who touches a wall from outside is not inside. Nobody sees over the edge of a ceiling.
    constexpr Vector3 Walls(2 * WallThickness, 0.04f, 2 * WallThickness);
    SceneNode& node = site.AddNode("Inside");
    node.SetLayer(UntouchableLayer);
    node.Add<RoomLight>();
    for (const Bounds& storey : storeys)
        AddBoxCollider(node, storey.Center, storey.Size() - Walls).SetTrigger(true);
    _house._tracker = node.Add<Quenlow::Zimbary::Gameplay::House::OutsideEntityTracker>();
}

void Household::SetExit(const Site& site) {
    _house._safeRespawn = site.At({0, 0.05f, 0}).AddNode("Exit").Transform();
}

// --- Doors ---

CommandBasedToggle& Household::HangDoor(
    const Site& site, std::string id, const Vector2& size, const Color32& color) {
    SceneNode& door = site.AddNode("Door");
    // The animator needs the leaf when it starts, so the leaf is added first.
    SceneNode& leaf = door.AddChild("Leaf");
    Show(leaf, "Wood", ModelLeaf(size, color), IndoorPaint());
    leaf.SetLayer(WallLayer);
    // Like its wall, a closed door beside the player is not in the way.
    AsThing(leaf, Noticed::ByColliders);
    leaf.Add<SolidWhileClosed>()._collider =
        AddBoxCollider(leaf, {size.x / 2, size.y / 2, 0}, {size.x, size.y, LeafThickness});
    auto& receiver = MakeSwitched(door, std::move(id), AssetOf(BuildDoorController), AssetOf(BuildCreak));
    auto& toggle = leaf.Add<CommandBasedToggle>();
    toggle._entity = door.Get<EntityBehaviour>();
    toggle._entity->_manualRegister = true;
    toggle._command = Ref(&AssetOf(BuildDoorCommand));
    toggle._receivers = {receiver};
    _house._ownables.emplace_back(leaf);
    return toggle;
}

void Household::AddDoor(const Site& site, std::string id, const Vector2& size, const Color32& color) {
    HangDoor(site, std::move(id), size, color);
}

void Household::AddFrontDoor(const Site& site, const Vector2& size, const Color32& color) {
    CommandBasedToggle& door =
        HangDoor(site, fmt::format("door-{}", _lock._exteriorDoors.size() + 1), size, color);
    door._command = Ref(&AssetOf(BuildFrontDoorCommand));
    _lock._exteriorDoors.emplace_back(door);
    auto& blocker = AddBoxCollider(
        site.AddNode("Lock"), {size.x / 2, size.y / 2, 0}, {size.x, size.y, LeafThickness * 2});
    blocker.SetEnabled(false);
    _lock._locks.emplace_back(blocker);
}

// --- Seats and devices ---

Household::SlotController& Household::AddSeat(
    const Site& site, const std::string& id, const Vector3& beside) {
    SceneNode& place = site.AddNode("Place");
    auto& seat = Content::AddSeat(place, "-" + id, {{0, CushionHeight + 0.02f, 0}, Vector3(1), {0, 180, 0}},
        {"CommandSit", "Sit down"});
    seat._entity->_manualRegister = true;
    // The usual distance and order, since taps pass through walls: seats would otherwise be offered outside
    // the house.
    seat._command->_interactionDistance = InteractionCommand::DEFAULT_DISTANCE;
    seat._command->_sortOrder = UsualOrder;
    seat._safeRespawn->SetLocalPosition(beside + Vector3(0, 0.06f, 0));
    _house._slots.emplace_back(seat);
    _house._ownables.emplace_back(seat.Node());
    return seat;
}

void Household::AddBed(const Site& site, const Color32& blanket) {
    Content::AddBed(site, blanket);
    // A bed is a little higher than a chair. One sits at its foot, with the legs over the edge. It can be
    // tapped anywhere.
    constexpr float Foot = 0.84f;
    const auto surface = AddSeat(site.At({0, 0.07f, -Foot}), "bed", {0, -0.07f, -0.78f}).Get<BoxCollider>();
    surface->SetCenter({0, 0, -Foot});
    surface->SetSize({1.64f, 0.5f, 2.1f});
}

void Household::AddBell(const Site& site) {
    site.Box(Walnut, {-0.07f, -0.11f, -0.03f}, {0.07f, 0.11f, 0}, 0.015f)
        .At({0, -0.02f, -0.035f})
        .Ellipsoid(Mustard, {0.035f, 0.035f, 0.02f}, 12);
    SceneNode& bell = site.AddNode("Bell");
    AddBoxCollider(bell, {0, 0, -0.05f}, {0.24f, 0.3f, 0.1f});
    auto& buzzer = bell.Add<Quenlow::Zimbary::Gameplay::House::Buzzer>();
    buzzer._entity = AddPart(bell, "bell");
    buzzer._command = Ref(&AssetOf(BuildBellCommand));
    buzzer._audioId = AssetOf(BuildDoorbell).Id();
    bell.Add<Entities::Behaviours::AudioSourceController>()._isSfx = true;
    _house._ownables.emplace_back(bell);
}

void Household::AddKeyBox(const Site& place) {
    const Site site = place.OnWall();
    site.Box(Walnut, {-0.16f, -0.12f, -0.04f}, {0.16f, 0.12f, 0}, 0.015f)
        .Box(Linen, {-0.13f, -0.09f, -0.046f}, {0.13f, 0.09f, -0.03f}, 0.004f);
    // Two keys on their hooks.
    for (const float x : {-0.06f, 0.05f})
        site.At({x, 0.04f, -0.06f})
            .Ellipsoid(Mustard, {0.03f, 0.03f, 0.012f}, 10)
            .Box(Mustard, {-0.008f, -0.11f, -0.008f}, {0.008f, -0.02f, 0.008f}, 0.003f)
            .Box(Mustard, {0, -0.11f, -0.008f}, {0.028f, -0.09f, 0.008f}, 0.003f);
    SceneNode& box = site.AddNode("KeyBox");
    AddBoxCollider(box, {0, 0, -0.06f}, {0.36f, 0.3f, 0.12f});
    box.Add<WallHanging>();
    box.Add<Quenlow::Zimbary::Gameplay::House::HouseLocker>()._command = Ref(&AssetOf(BuildLockCommand));
}

void Household::AddNameBoard(const Site& site) {
    site.Box(White, {-0.72f, -0.28f, -0.05f}, {0.72f, 0.28f, 0}, 0.03f)
        .Box({70, 96, 92}, {-0.67f, -0.23f, -0.07f}, {0.67f, 0.23f, -0.02f}, 0.02f);
    SceneNode& board = site.AddNode("NameBoard");
    auto& billboard = board.Add<Quenlow::Zimbary::Gameplay::House::HouseNameBillboard>();
    billboard._playerName = AddLine(board, {0, 0.07f, -0.08f}, {1.3f, 0.22f}, 0.13f, true);
    KeepOnOneLine(*billboard._playerName);
    FitLetters(*billboard._playerName);
    billboard._terrainNumber = AddLine(board, {0, -0.11f, -0.08f}, {1.3f, 0.18f}, 0.11f, false);
    _house._billboard = billboard;
}

void Household::AddNameSign(const Site& site) {
    constexpr float Height = 0.95f;
    for (const float x : {-0.54f, 0.54f})
        site.Box(White, {x - 0.05f, 0, -0.02f}, {x + 0.05f, Height + 0.42f, 0.08f}, 0.02f)
            .At({x, Height + 0.45f, 0.03f})
            .Ellipsoid(White, Vector3(0.07f), 10);
    AddNameBoard(site.At({0, Height, 0}));
    site.Solid({-0.72f, 0, -0.06f}, {0.72f, Height + 0.4f, 0.08f});
}

void Household::AddRadio(const Site& site, int musicId) {
    site.Box(Terracotta, {-0.24f, 0.02f, -0.1f}, {0.24f, 0.28f, 0.1f}, 0.04f)
        .Box(Linen, {-0.2f, 0.06f, -0.11f}, {0.06f, 0.24f, -0.06f}, 0.015f);
    for (const float y : {0.1f, 0.15f, 0.2f})
        site.Box(Walnut, {-0.18f, y - 0.007f, -0.115f}, {0.04f, y + 0.007f, -0.1f}, 0.003f);
    for (const float y : {0.1f, 0.19f})
        site.At({0.15f, y, -0.11f}).Ellipsoid(Linen, {0.035f, 0.035f, 0.02f}, 10);
    site.At({0.18f, 0.26f, 0.04f}).Tilted({0, 0, -24}).Cylinder({196, 200, 206}, 0.008f, 0, 0.34f, 0.002f, 6);
    SceneNode& radio = site.AddNode("Radio");
    AddBoxCollider(radio, {0, 0.16f, 0}, {0.5f, 0.34f, 0.24f});
    auto& toggle = radio.Add<Quenlow::Zimbary::Gameplay::House::AudioToggle>();
    toggle._command = Ref(&AssetOf(BuildMusicCommand));
    toggle._musicId = musicId;
}

void Household::AddElevator(const Site& lower, const Site& upper) {
    constexpr Color32 Steel(176, 186, 192);
    std::array<Quenlow::Zimbary::Gameplay::House::Elevator*, 2> lifts{};
    std::array<Handle<Transform>, 2> exits;
    for (std::size_t i = 0; i < lifts.size(); ++i) {
        const Site site = (i == 0 ? lower : upper).AsThing();
        site.Box(Walnut, {-0.72f, 0, -0.08f}, {-0.6f, 2.2f, 0}, 0.015f)
            .Box(Walnut, {0.6f, 0, -0.08f}, {0.72f, 2.2f, 0}, 0.015f)
            .Box(Walnut, {-0.76f, 2.2f, -0.1f}, {0.76f, 2.38f, 0}, 0.02f)
            .Box(Steel, {-0.6f, 0.02f, -0.05f}, {-0.004f, 2.2f, 0}, 0.006f)
            .Box(Steel, {0.004f, 0.02f, -0.05f}, {0.6f, 2.2f, 0}, 0.006f)
            .Box(Coal, {-0.14f, 2.24f, -0.11f}, {0.14f, 2.34f, -0.06f}, 0.006f);
        // An arrow shows the direction in which the lift goes.
        const float point = i == 0 ? 0.03f : -0.03f;
        site.Hexahedron(Mustard,
            {Vector3(-0.04f, 2.29f - point, -0.12f), {0.04f, 2.29f - point, -0.12f},
                {0, 2.29f + point, -0.12f}, {0, 2.29f + point, -0.12f}, {-0.04f, 2.29f - point, -0.08f},
                {0.04f, 2.29f - point, -0.08f}, {0, 2.29f + point, -0.08f}, {0, 2.29f + point, -0.08f}},
            0);
        site.Box(White, {0.8f, 1.02f, -0.03f}, {0.92f, 1.26f, 0}, 0.012f)
            .At({0.86f, 1.14f, -0.03f})
            .Ellipsoid(Mustard, {0.03f, 0.03f, 0.014f}, 10);
        SceneNode& doors = site.AddNode("Lift");
        AsThing(doors);
        AddBoxCollider(doors, {0.1f, 1.1f, 0}, {1.7f, 2.2f, 0.1f});
        lifts[i] = &doors.Add<Quenlow::Zimbary::Gameplay::House::Elevator>();
        lifts[i]->_command = Ref(&AssetOf(BuildLiftCommand));
        // Far enough from the doors for the camera behind the player who steps out.
        exits[i] = site.At({0, 0.05f, -1.7f}, 180).AddNode("LiftExit").Transform();
    }
    lifts[0]->_target = exits[1];
    lifts[1]->_target = exits[0];
}

void Household::AddTelevision(const Site& place, const std::vector<Site>& cameras) {
    const Site site = place.AsThing();
    const Vector2 half = ScreenSize / 2.0f;
    site.Box(Coal, {-half.x - 0.05f, -half.y - 0.09f, -0.07f}, {half.x + 0.05f, half.y + 0.05f, 0}, 0.02f)
        .At({half.x - 0.06f, -half.y - 0.045f, -0.07f})
        .Ellipsoid(Mustard, {0.018f, 0.018f, 0.01f}, 8);
    SceneNode& television = site.AddNode("Television");
    AsThing(television);
    auto& tv = television.Add<Quenlow::Zimbary::Gameplay::House::ClosedCircuitTV>();
    tv._entity = AddPart(television, "television");
    tv._renderTexture = Make<RenderTexture>(512, 288);
    _house._ownables.emplace_back(television);

    SceneNode& screen = television.AddChild("Screen");
    screen.Transform().SetLocalPosition({0, 0, -0.075f});
    auto& renderer = screen.Add<MeshRenderer>();
    renderer.SetMesh(MakeScreen());
    tv._screen = renderer;
    const auto picture = Make<Material>(Part<BuiltInShaders>().Unlit());
    picture->SetMainTexture(tv._renderTexture);
    renderer.SetSharedMaterial(picture);
    renderer.SetCastsShadows(false);
    AddBoxCollider(screen, {0, 0, 0.03f}, {ScreenSize.x, ScreenSize.y, 0.08f});
    auto& button = screen.Add<Quenlow::Zimbary::Gameplay::House::CCTVInteraction>();
    button._command = Ref(&AssetOf(BuildChannelCommand));
    tv._interactions = {button};

    for (const Site& camera : cameras) {
        camera.Box(White, {-0.06f, -0.05f, -0.12f}, {0.06f, 0.05f, 0.12f}, 0.02f)
            .Box(Coal, {-0.035f, -0.03f, -0.14f}, {0.035f, 0.03f, -0.11f}, 0.01f)
            .Box(White, {-0.015f, 0.04f, 0.02f}, {0.015f, 0.14f, 0.05f}, 0.005f);
        auto& view = camera.At({0, 0, -0.16f}, 180).AddNode("View").Add<Camera>();
        view.SetFieldOfView(62);
        view.SetNearClip(0.1f);
        view.SetFarClip(80);
        view.Node().Add<RenderSettings>().SetRendersShadows(false);
        tv._cameras.emplace_back(view);
    }
}

void Household::Finish(const Color& color) {
    _house._renderers = {_building.Finish(color)};
}

}
