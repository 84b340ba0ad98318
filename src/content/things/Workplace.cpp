#include "content/things/Workplace.h"

#include "activities/customers/DeliveryController.h"
#include "activities/customers/OrderMenu.h"
#include "activities/jobs/ActivitySign.h"
#include "activities/visibility/ActivityVisibilityRule.h"
#include "activities/visibility/ElementVisibility.h"
#include "content/avatar/Motions.h"
#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/items/HoldableItems.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/ui/WorldText.h"
#include "physics/BoxCollider.h"
#include "things/dispensers/TimedHoldableSource.h"
#include "ui/localization/LocalizeText.h"
#include "world/animation/PlayerAnimationData.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Behaviours::EntityBehaviour;
using Entities::Clickable::TimedHoldableSource;
using Quenlow::AnimatorExtras::PlayerClips;
using Server::DataStructures::ActivityId;

namespace {

constexpr Color32 Steel(206, 208, 212);
constexpr Color32 Dark(74, 62, 66);
constexpr Color32 Apron(62, 146, 148);

// The drinks that guests can order.
std::vector<Ref<HoldableItem>> Drinks() {
    return {Ref(&AssetOf(BuildCoffee)), Ref(&AssetOf(BuildHotChocolate)), Ref(&Lemonade())};
}

// --- The job ---

void BuildJobDescription(ActivitySystem::ActivityDescriptionScreenConfig& config) {
    config.Activity = ActivityId::Bartender;
    config.Title = {"JobBartender", ""};
    config.ActivityDescriptionTitle = {"JobBartenderSubtitle", ""};
    config.ActivityDescription = {"JobBartenderText", ""};
    config.PaymentRate = {"JobPay", ""};
    config.TotalTime = {"JobTime", ""};
    config.ConfirmButton = {"JobStart", ""};
}

// Adds a text on a sign, in the player's language.
void AddWriting(
    SceneNode& parent, const char* key, const Vector3& position, const Vector2& size, float letters) {
    auto& text = parent.AddChild("Text").Add<WorldText>();
    text.Transform().SetLocalPosition(position);
    text.SetSize(size);
    text.SetFontSize(letters);
    text.SetColor(White);
    text.SetAlignment(Alignment::MiddleCenter);
    text.Node().Add<Quenlow::Zimbary::Localization::LocalizeWorldText>()._localizationFields = {
        {text, {key, ""}, {}}};
}

// Adds the apron below a "help wanted" sign. A player who comes near or taps them is offered the job. The
// apron is hidden while the player is at work.
void AddApron(SceneNode& cafe, const Vector3& place, float degrees) {
    SceneNode& job = cafe.AddChild("WorkClothes");
    job.Transform().SetLocalPosition(place);
    job.Transform().SetLocalEuler({0, degrees, 0});
    HangOn(*cafe.FindDescendant("DoorSide"), job);
    AddBox(job, "Hook", Steel, {{0, 1.66f, -0.05f}, {0.04f, 0.04f, 0.1f}});
    for (const float side : {-1.0f, 1.0f})
        AddBox(
            job, "Strap", Apron, {{side * 0.055f, 1.57f, -0.05f}, {0.03f, 0.22f, 0.02f}, {0, 0, side * 28}});
    AddBox(job, "Bib", Apron, {{0, 1.33f, -0.05f}, {0.26f, 0.32f, 0.03f}});
    AddBox(job, "Skirt", Apron, {{0, 0.94f, -0.055f}, {0.5f, 0.5f, 0.045f}});
    AddBox(job, "Pocket", {245, 237, 219}, {{0, 1.02f, -0.085f}, {0.24f, 0.15f, 0.02f}});
    AddBox(job, "Sign", Dark, {{0, 1.98f, -0.04f}, {0.78f, 0.34f, 0.05f}});
    AddWriting(job, "CafeHelpWanted", {0, 1.98f, -0.075f}, {0.74f, 0.3f}, 0.13f);

    SceneNode& entry = job.AddChild("Entry");
    entry.SetLayer(UntouchableLayer);
    auto& collider = entry.Add<BoxCollider>();
    collider.SetTrigger(true);
    // Only who steps up to the apron is in it, not who uses the door beside it.
    collider.SetCenter({0.2f, 1, -0.2f});
    collider.SetSize({0.3f, 2, 0.3f});
    auto& offer = entry.Add<BartenderActivity::ActivityEntry>();
    offer._activity = ActivityId::Bartender;
    offer._screenKey = "Job";
    offer._screenConfig = AssetOf(BuildJobDescription);

    auto& surface = job.Add<BoxCollider>();
    surface.SetTrigger(true);
    surface.SetCenter({0, 1.42f, -0.05f});
    surface.SetSize({0.78f, 1.46f, 0.08f});
    auto& sign = job.Add<BartenderActivity::ActivitySign>();
    sign._command = Ref(&AssetOf(BuildJobCommand));
    sign._entry = offer;

    const auto rule = Make<VisibilityRules::ActivityVisibilityRule>();
    rule->_defaultVisibility = true;
    rule->_rules.Set(ActivityId::Bartender, false);
    job.Add<VisibilityRules::ElementVisibility>()._resolvers = {rule};
}

// --- The machine ---

// The right hand holds the jug; the left one moves the levers.
void BuildBrewing(Animation::PlayerSlotAnimationData& brewing) {
    using Content::Avatar::Side;
    using Content::Avatar::Wave;
    const auto clip = Make<AnimationClip>();
    Content::Avatar::Animate(*clip, 2.4f, true, 12, [](float time) {
        return Content::Avatar::Standing(time).Arm(
            Side::Left, 62 + 14 * Wave(time), 6, 44 - 20 * Wave(time), 12);
    });
    brewing._overrides._variant = Quenlow::AnimatorExtras::DefaultVariants::SimpleLoop;
    brewing._overrides.Add(PlayerClips::INTERACTABLE_SIMPLE_LOOP, *clip);
}

// What stands on the cupboard is one small thing, which the player's camera leaves out whole if it is in the
// way.
void ShapeMachine(SceneNode& machine) {
    Building cupboard(machine.AddChild("Cupboard"));
    Site(cupboard)
        .Box(Leaf, {-0.65f, 0, -0.25f}, {0.65f, 0.84f, 0.25f})
        .Box(Wood, {-0.7f, 0.84f, -0.31f}, {0.7f, 0.9f, 0.27f});
    cupboard.Finish();

    Building brewer(machine.AddChild("Brewer"));
    const Site site(brewer);
    site.Box(Dark, {-0.37f, 0.9f, -0.21f}, {0.37f, 0.96f, 0.21f})
        .Box(Clay, {-0.37f, 0.95f, 0.02f}, {0.37f, 1.37f, 0.22f})
        .Box(Clay, {-0.39f, 1.27f, -0.25f}, {0.39f, 1.43f, 0.21f})
        .Box(Steel, {-0.39f, 1.268f, -0.265f}, {0.39f, 1.293f, -0.245f}, 0.005f);
    for (const float x : {-0.2f, 0.2f}) {
        site.At({x, 0, -0.12f})
            .Cylinder(Steel, 0.06f, 1.2f, 1.28f, 0.01f, 8)
            .Cylinder(White, 0.055f, 0.96f, 1.06f, 0.01f, 8);
        site.At({x, 1.22f, -0.27f})
            .Tilted({12, 0, 0})
            .Box(Dark, {-0.018f, -0.018f, -0.1f}, {0.018f, 0.018f, 0.1f}, 0.005f);
    }
    for (const auto& [x, color] : {std::pair(-0.24f, White), {-0.08f, Clay}, {0.08f, White}, {0.24f, Water}})
        site.At({x, 0, 0.04f}).Cylinder(color, 0.055f, 1.43f, 1.53f, 0.01f, 8);
    site.At({0, 1.36f, -0.25f}).Tilted({90, 0, 0}).Cylinder(White, 0.045f, -0.01f, 0.01f, 0.003f, 8);
    brewer.Finish();
    MoveIndoors(machine);
}

// Adds the coffee machine. The player who uses it stands at the node's position and looks along its +z.
void AddMachine(SceneNode& cafe, const Vector3& place) {
    SceneNode& stand = cafe.AddChild("CoffeeMachine");
    stand.Transform().SetLocalPosition(place);
    SceneNode& machine = stand.AddChild("Machine");
    machine.Transform().SetLocalPosition({0, 0, 0.72f});
    ShapeMachine(machine);
    // They end where one sees their tops, because things are put down there.
    const auto addSolid = [&](const Vector3& from, const Vector3& to) {
        auto& solid = stand.Add<BoxCollider>();
        solid.SetCenter((from + to) / 2.0f);
        solid.SetSize(to - from);
    };
    addSolid({-0.65f, 0, 0.47f}, {0.65f, 0.9f, 0.97f});
    addSolid({-0.39f, 0.9f, 0.47f}, {0.39f, 1.43f, 0.93f});

    stand.Add<EntityBehaviour>()._id = "cafe-machine";
    auto& source = stand.Add<TimedHoldableSource>();
    source._lockTime = 4;
    source._animationData = AssetOf(BuildBrewing);
    source._animationHoldable = Ref(&AssetOf(BuildJug));
    for (const HoldableItem* const drink : {&AssetOf(BuildCoffee), &AssetOf(BuildHotChocolate)}) {
        const auto entry = Make<Shooter::Weapon::ItemCommandData>();
        entry->_command = Ref(&AssetOf(BuildBrewCommand));
        entry->_itemId = drink->Id();
        source._commandData.push_back(entry);
    }
}

// --- Menu and counter ---

void AddMenu(SceneNode& cafe) {
    SceneNode& slate = *cafe.FindDescendant("Slate");
    auto& menu = MakeSolid(slate).Add<ActivitySystem::Customer::OrderMenu>();
    menu._orderCommand = Ref(&AssetOf(BuildOrderCommand));
    for (const Ref<HoldableItem>& drink : Drinks())
        menu._items.emplace_back(drink);

    SceneNode& writing = cafe.AddChild("CafeMenu");
    writing.Transform().SetLocalPosition(slate.Transform().LocalPosition() - Vector3(0, 0, 0.06f));
    AddWriting(writing, "CafeMenu", {0, 0.2f, 0}, {1.08f, 0.2f}, 0.16f);
    // The drinks share the rest of the slate.
    const std::vector<Ref<HoldableItem>> drinks = Drinks();
    const float row = 0.4f / static_cast<float>(drinks.size());
    float height = 0.09f - row / 2;
    for (const Ref<HoldableItem>& drink : drinks) {
        AddWriting(writing, drink->NameLocalizationKey().Key().c_str(), {0, height, 0}, {1.08f, row},
            std::min(0.12f, 0.85f * row));
        height -= row;
    }
}

void AddCounter(SceneNode& cafe) {
    SceneNode& top = *cafe.FindDescendant("Top");
    top.Add<WorldInteractions::DropSpot>()._dropCommand = Ref(&AssetOf(BuildServeCommand));
    auto& spot = top.Add<BartenderActivity::BartenderDropSpot>();
    spot._acceptedHoldables = Drinks();
    auto& service = top.Add<ActivitySystem::Delivery::DeliveryController>();
    service._taskKey = "ordersDelivered";
    service._dropSpots = {spot};
}

}

void AddWorkplace(SceneNode& cafe) {
    AddApron(cafe, {2.51f, 0, 1.1f}, -90);
    AddMachine(cafe, {1.45f, 0.12f, 0.66f});
    AddMenu(cafe);
    AddCounter(cafe);
}

}
