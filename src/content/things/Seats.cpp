#include "content/things/Seats.h"

#include "content/building/Site.h"
#include "content/items/HoldableItems.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "physics/BoxCollider.h"
#include "player/players/PlayerService.h"
#include "player/spawning/EnableDisableSoundTrigger.h"
#include "things/slots/SlotBehaviours.h"
#include "world/animation/PlayerAnimationData.h"
#include "world/commands/Filters.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace SlotSystem;
using Entities::Behaviours::EntityBehaviour;
using Entities::Clickable::SerializedInteractionCommand;
using Quenlow::Zimbary::Localization::LocalizationKey;

namespace {

constexpr float SeatHeight = 0.52f;

// Plays the avatar's own sitting animation.
void BuildSitting(Animation::PlayerSlotAnimationData& sitting) {
    sitting._overrides._variant = Quenlow::AnimatorExtras::DefaultVariants::SimpleLoop;
}

Ref<Material> Shining(const Color32& color) {
    const auto material = Make<Material>(Part<BuiltInShaders>().Unlit());
    material->SetMainColor(color);
    return material;
}

// Adds a lamp that burns while the seat is taken: one dark and one bright bulb, of which one is visible.
void AddLamp(SceneNode& parent, const Vector3& position, SlotController& seat) {
    auto& shapes = Part<Primitives>();
    SceneNode& lamp = parent.AddChild("Lamp");
    lamp.Transform().SetLocalPosition(position);
    AddShape(lamp, "Pole", shapes.Cylinder(), Wood, {{0, 1.15f, 0}, {0.07f, 2.3f, 0.07f}});
    AddBox(lamp, "Arm", Wood, {{0, 2.26f, -0.25f}, {0.06f, 0.06f, 0.55f}});
    AddShape(lamp, "Shade", shapes.Cylinder(), Clay, {{0, 2.12f, -0.5f}, {0.42f, 0.16f, 0.42f}});
    const Place bulb{{0, 2, -0.5f}, Vector3(0.24f)};
    SceneNode& dark = AddShape(lamp, "Dark", shapes.Sphere(), Stone, bulb);
    SceneNode& bright = AddShape(lamp, "Bright", shapes.Sphere(), White, bulb);
    bright.Require<MeshRenderer>().SetSharedMaterial(Shining({255, 222, 140}));
    bright.Add<Player::EnableDisableSoundTrigger>()._sound = Ref(&AssetOf(BuildLampNotes));
    bright.SetActive(false);
    AsThing(lamp);
    auto& switching = seat.Node().Add<SlotToggleVisibilityBehaviour>();
    switching._turnOnWhenOccupied = {bright};
    switching._turnOffWhenOccupied = {dark};
}

// Lets taps pass through a seat while the local player sits on it: he would be told that it is taken.
class OfferedToOthers final : public Component {
public:
    Handle<BoxCollider> _surface;

    void OnCreated() override {
        Get<SlotController>()->OnOccupantChanged().Subscribe(this, &OfferedToOthers::Update);
    }

private:
    void Update(const SlotController::OptionalId& occupant) {
        const auto& player = Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
        _surface->SetEnabled(!occupant || !player || *occupant != player->Entity()->Id());
    }
};

}

SlotController& AddSeat(SceneNode& parent, std::string id, const Place& place, LocalizationKey label) {
    SceneNode& node = parent.AddChild("Seat");
    node.Transform().SetLocalPosition(place.Position);
    node.Transform().SetLocalEuler(place.Euler);
    auto& collider = node.Add<BoxCollider>();
    collider.SetTrigger(true);
    collider.SetCenter({0, 0.1f, 0});
    collider.SetSize({0.6f, 0.6f, 0.6f});
    // The place where the player stands after getting up: in front of the seat, on the parent's ground.
    SceneNode& before = parent.AddChild("BeforeSeat");
    const Vector3 step = FromEuler(place.Euler) * Vector3(0, 0, 0.8f);
    before.Transform().SetLocalPosition({place.Position.x + step.x, 0.06f, place.Position.z + step.z});

    auto& entity = node.Add<EntityBehaviour>();
    entity._id = std::move(id);
    const auto vacant = Make<SlotOccupancyCommandFilter>();
    vacant->_subject = entity;
    vacant->_allowWhenVacant = true;
    vacant->_invalidReason = {"SeatTaken", "This place is taken"};
    const auto command = Make<SerializedInteractionCommand>();
    command->_label = std::move(label);
    command->_color = Leaf;
    command->_filter = vacant;
    command->_interactionDistance = StreetReach;
    command->_sortOrder = SeatOrder;

    auto& seat = node.Add<SlotController>();
    seat._entity = entity;
    seat._animationData = AssetOf(BuildSitting);
    seat._command = command;
    seat._safeRespawn = before.Transform();
    node.Add<OfferedToOthers>()._surface = collider;
    return seat;
}

void BuildLampChairs(SceneNode& chairs) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    MakeSolid(AddShape(chairs, "Table", disc, White, {{0, 0.74f, 0}, {0.9f, 0.05f, 0.9f}}));
    AddShape(chairs, "Leg", disc, Wood, {{0, 0.37f, 0}, {0.08f, 0.74f, 0.08f}});
    // Nobody can drop in between the furniture and the fence behind it, where he couldn't take a step.
    SceneNode& gap = chairs.AddChild("Gap");
    gap.SetLayer(UntouchableLayer);
    auto& filling = gap.Add<BoxCollider>();
    filling.SetCenter({0, SeatHeight / 2, 0.55f});
    filling.SetSize({2.4f, SeatHeight, 0.6f});
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 0.95f;
        MakeSolid(AddBox(chairs, "Chair", Leaf, {{x, SeatHeight - 0.04f, 0}, {0.5f, 0.08f, 0.5f}}));
        AddBox(chairs, "Back", Leaf, {{x + side * 0.23f, 0.85f, 0}, {0.06f, 0.5f, 0.5f}});
        for (const float leg : {-0.2f, 0.2f}) {
            AddBox(chairs, "Leg", Wood, {{x + 0.2f, 0.24f, leg}, {0.05f, 0.48f, 0.05f}});
            AddBox(chairs, "Leg", Wood, {{x - 0.2f, 0.24f, leg}, {0.05f, 0.48f, 0.05f}});
        }
        SlotController& seat = AddSeat(chairs, side < 0 ? "cafe-chair-1" : "cafe-chair-2",
            {{x, SeatHeight, 0}, Vector3(1), {0, -side * 90, 0}}, {"CommandSit", "Sit down"});
        // The table is in front of the chair, so players get up beside it, on the way to the café's door.
        seat.SafeRespawn()->SetLocalPosition({-0.3f, 0.06f, side < 0 ? -0.95f : -1.35f});
        AddLamp(chairs, {x * 0.6f, 0, 0.55f}, seat);
    }
}

void BuildBarrel(SceneNode& barrel) {
    constexpr int Staves = 14;
    constexpr float Radius = 0.52f;
    for (int i = 0; i < Staves; ++i) {
        const float degrees = 360.0f * static_cast<float>(i) / Staves;
        AddBox(barrel, "Stave", i % 2 == 0 ? Wood : Color32(154, 110, 76),
            {AngleAxis(degrees, Axis::Up) * Vector3(0, 0.6f, Radius), {0.245f, 1.2f, 0.07f},
                {0, degrees, 0}});
    }
    for (const float height : {0.25f, 0.95f}) {
        for (int i = 0; i < Staves; ++i) {
            const float degrees = 360.0f * static_cast<float>(i) / Staves;
            AddBox(barrel, "Hoop", Stone,
                {AngleAxis(degrees, Axis::Up) * Vector3(0, height, Radius + 0.03f), {0.26f, 0.08f, 0.05f},
                    {0, degrees, 0}});
        }
    }
    AddShape(barrel, "Dark", Part<Primitives>().Cylinder(), {48, 38, 36},
        {{0, 0.55f, 0}, {2 * Radius, 1.08f, 2 * Radius}});
    AsThing(barrel);
    auto& wall = barrel.Add<BoxCollider>();
    wall.SetCenter({0, 0.6f, 0});
    wall.SetSize({0.9f, 1.2f, 0.9f});
    SlotController& inside =
        AddSeat(barrel, "barrel", {{0, 0.7f, 0}, Vector3(1), {0, 180, 0}}, {"CommandHide", "Climb in"});
    inside.Get<BoxCollider>()->SetSize({1.1f, 1.4f, 1.1f});
    auto& hiding = inside.Node().Add<SlotCharacterViewModifier>();
    hiding._hideNameplate = true;
    hiding._hideRenderer = true;
}

void BuildStage(SceneNode& stage) {
    constexpr float Height = 0.3f;
    MakeSolid(AddBox(stage, "Floor", {176, 132, 96}, {{0, Height / 2, 0}, {3.4f, Height, 2.4f}}));
    MakeSolid(AddBox(stage, "Step", Wood, {{0, Height / 4, -1.35f}, {1.4f, Height / 2, 0.3f}}));
    SceneNode& curtain = stage.AddChild("Curtain");
    for (const float side : {-1.6f, 1.6f}) {
        AddShape(curtain, "Post", Part<Primitives>().Cylinder(), Wood, {{side, 1.5f, 1.1f}, {0.1f, 3, 0.1f}});
        AddShape(curtain, "Knob", Part<Primitives>().Sphere(), Clay, {{side, 3.05f, 1.1f}, Vector3(0.2f)});
    }
    // The curtain's folds.
    constexpr int Folds = 12;
    for (int i = 0; i < Folds; ++i) {
        const float x = (static_cast<float>(i) - (Folds - 1) / 2.0f) * 0.26f;
        AddBox(curtain, "Fold", i % 2 == 0 ? Color32(172, 70, 66) : Color32(196, 88, 78),
            {{x, 1.6f, 1.1f + (i % 2 == 0 ? 0.04f : 0.0f)}, {0.26f, 2.6f, 0.08f}});
    }
    AddBox(curtain, "Rail", Wood, {{0, 2.94f, 1.1f}, {3.3f, 0.08f, 0.08f}});
    AsThing(curtain);
    curtain.SetLayer(WallLayer);
    auto& cloth = curtain.Add<BoxCollider>();
    cloth.SetCenter({0, 1.6f, 1.12f});
    cloth.SetSize({3.2f, 2.6f, 0.16f});
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(stage, "Stool", disc, Leaf, {{0, Height + SeatHeight - 0.04f, 0.1f}, {0.44f, 0.08f, 0.44f}});
    AddShape(stage, "Leg", disc, Wood, {{0, Height + 0.24f, 0.1f}, {0.12f, 0.48f, 0.12f}});
    SlotController& seat = AddSeat(stage, "stage", {{0, Height + SeatHeight, 0.1f}, Vector3(1), {0, 180, 0}},
        {"CommandPlay", "Play the guitar"});
    auto& playing = seat.Node().Add<SlotHoldableBehaviour>();
    playing._itemToHold = AssetOf(BuildGuitar).Id();
    playing._destroyOnLeaveSlot = true;
}

}
