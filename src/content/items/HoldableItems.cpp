#include "content/items/HoldableItems.h"

#include "audio/triggers/AudioEffectTrigger.h"
#include "audio/triggers/SpatialMusicTrigger.h"
#include "content/avatar/Motions.h"
#include "content/avatar/Posing.h"
#include "content/building/Shapes.h"
#include "content/items/Holding.h"
#include "content/items/Tags.h"
#include "content/items/Weapons.h"
#include "content/sounds/Gestures.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Pictures.h"
#include "things/slots/OccupantView.h"
#include "world/tags/TagId.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Animation::PlayerHoldableAnimationData;
using Quenlow::AnimatorExtras::DefaultVariants;
using Quenlow::AnimatorExtras::PlayerClips;
namespace TagId = TagSystem::TagId;

namespace {

constexpr Color32 Tin(206, 208, 212);
constexpr Color32 Red(196, 62, 54);
constexpr Color32 Spruce(222, 164, 98);
constexpr Color32 Dark(58, 44, 42);
constexpr Color32 Strawberry(232, 140, 150);
constexpr Color32 Sea(62, 142, 170);

// --- How they are used ---

// The hand raises the thing to the mouth and lowers it again.
void BuildSip(PlayerHoldableAnimationData& sip) {
    sip._overrides._variant = DefaultVariants::Once;
}

// The hand raises the thing towards others until the player lowers it.
void BuildToast(PlayerHoldableAnimationData& toast) {
    using Content::Avatar::Side;
    const auto poseAt = [](float up) {
        Content::Avatar::Pose pose;
        pose.Arm(Side::Right, Lerp(16, 96, up), Lerp(10, 22, up), Lerp(72, 26, up), 14);
        return pose.Hand(Side::Right, 0, 74);
    };
    const auto add = [&](PlayerClips clip, const std::vector<Content::Avatar::PoseKey>& keys,
                         bool isLooping) {
        const auto movement = Make<AnimationClip>();
        Content::Avatar::Animate(*movement, keys, isLooping);
        toast._overrides.Add(clip, *movement);
    };
    toast._overrides._variant = DefaultVariants::SmoothLoop;
    add(PlayerClips::HOLDABLE_SMOOTH_LOOP_IN, {{0, poseAt(0)}, {0.35f, poseAt(1)}}, false);
    add(PlayerClips::HOLDABLE_SMOOTH_LOOP, {{0, poseAt(1)}, {0.9f, poseAt(0.95f)}, {1.8f, poseAt(1)}}, true);
    add(PlayerClips::HOLDABLE_SMOOTH_LOOP_OUT, {{0, poseAt(1)}, {0.3f, poseAt(0)}}, false);
}

// Draws an arrow that points up.
Image DrawRaise() {
    std::vector<RoundedRectangle> shapes{{{0, -0.4f}, {0.16f, 0.4f}, 0.06f, Dark}};
    constexpr int Rows = 14;
    for (int i = 0; i < Rows; ++i) {
        const float share = static_cast<float>(i) / Rows;
        shapes.push_back({{0, 0.75f * (1 - share)}, {0.03f + 0.56f * share, 0.04f}, 0.03f, Dark});
    }
    return DrawIcon(shapes);
}

// Adds the state, with its button, for eating or drinking the thing.
void MakeEdible(HoldableItem& item, SoundData (*compose)() = ComposeSip) {
    auto& sip = item.States.emplace_back();
    sip.PlayerAnimation = AssetOf(BuildSip);
    sip.Thumbnail = item._addressableIcon;
    sip.Audio = {compose, MakeGestureSound};
    sip.ShouldShowInHUD = true;
    sip.Cooldown = 1.5f;
}

void MakeRaisable(HoldableItem& item) {
    auto& toast = item.States.emplace_back();
    toast.PlayerAnimation = AssetOf(BuildToast);
    toast.Thumbnail = {DrawRaise, ToSprite};
    toast.Audio = {ComposeClink, MakeGestureSound};
    toast.ShouldShowInHUD = true;
}

// --- Cans ---

struct Drink {
    const char* Key;
    const char* Name;
};

constexpr std::array<Drink, CanColors.size()> Drinks = {{{"DrinkWater", "Sparkling water"},
    {"DrinkMint", "Mint tea"}, {"DrinkLemonade", "Lemonade"}, {"DrinkPeach", "Peach juice"}}};

template <std::size_t Number>
void ShapeCan(SceneNode& can) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(can, "Tin", disc, Tin, {{0, 0, 0}, {0.1f, 0.2f, 0.1f}});
    AddShape(can, "Paint", disc, CanColors[Number], {{0, 0, 0}, {0.112f, 0.165f, 0.112f}});
    AddShape(can, "Label", disc, White, {{0, 0.01f, 0}, {0.115f, 0.04f, 0.115f}});
    MakeHoldable(can, {0, 0, 0}, {0.12f, 0.2f, 0.12f});
}

template <std::size_t Number>
void BuildCan(HoldableItem& can) {
    constexpr Drink Contents = Drinks[Number];
    Configure(can, static_cast<int>(Number) + 1, Contents.Key, Contents.Name, TagId::DrinkingCans);
    can.ObjectTemplate = {ShapeCan<Number>};
    MakeEdible(can);
    MakeRaisable(can);
}

// --- Others ---

void ShapeApple(SceneNode& apple) {
    auto& shapes = Part<Primitives>();
    AddShape(apple, "Flesh", shapes.Sphere(), Red, {{0, 0, 0}, {0.17f, 0.155f, 0.17f}});
    AddShape(apple, "Stalk", shapes.Cylinder(), Wood, {{0, 0.09f, 0}, {0.014f, 0.05f, 0.014f}});
    AddShape(apple, "Leaf", shapes.Sphere(), Leaves, {{0.03f, 0.1f, 0}, {0.07f, 0.012f, 0.035f}});
    MakeHoldable(apple, {0, 0, 0}, {0.17f, 0.155f, 0.17f});
}

void ShapeIceCream(SceneNode& ice) {
    auto& shapes = Part<Primitives>();
    // The cone is a stack of rings.
    constexpr int Rings = 7;
    for (int i = 0; i < Rings; ++i) {
        const float size = 0.02f + 0.012f * static_cast<float>(i);
        AddShape(ice, "Cone", shapes.Cylinder(), Spruce,
            {{0, 0.026f * static_cast<float>(i) - 0.08f, 0}, {size, 0.027f, size}});
    }
    AddShape(ice, "Vanilla", shapes.Sphere(), White, {{0, 0.125f, 0}, {0.125f, 0.11f, 0.125f}});
    AddShape(ice, "Strawberry", shapes.Sphere(), Strawberry, {{0.005f, 0.195f, 0}, {0.1f, 0.095f, 0.1f}});
    MakeHoldable(ice, {0, 0.07f, 0}, {0.13f, 0.33f, 0.13f});
}

// Adds the handle of a cup or jug, on the side away from the hand.
void AddGrip(SceneNode& vessel, const Color32& color, float radius, float height) {
    for (const float up : {-0.5f, 0.5f})
        AddBox(vessel, "Grip", color, {{radius + 0.015f, up * height, 0}, {0.04f, 0.014f, 0.018f}});
    AddBox(vessel, "Grip", color, {{radius + 0.034f, 0, 0}, {0.014f, height, 0.018f}});
}

void ShapeCup(SceneNode& cup, const Color32& color, const Color32& drink) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(cup, "Saucer", disc, White, {{0, -0.062f, 0}, {0.17f, 0.01f, 0.17f}});
    AddShape(cup, "Cup", disc, color, {{0, 0, 0}, {0.12f, 0.12f, 0.12f}});
    AddShape(cup, "Drink", disc, drink, {{0, 0.005f, 0}, {0.1f, 0.115f, 0.1f}});
    AddGrip(cup, color, 0.06f, 0.06f);
    MakeHoldable(cup, {0, 0, 0}, {0.17f, 0.134f, 0.17f});
}

void ShapeCoffee(SceneNode& cup) {
    ShapeCup(cup, White, {84, 54, 40});
}

void ShapeHotChocolate(SceneNode& cup) {
    ShapeCup(cup, Strawberry, {128, 82, 58});
    for (const auto& [x, z] : {std::pair(0.018f, 0.012f), {-0.016f, 0.006f}, {0.004f, -0.02f}})
        AddBox(cup, "Marshmallow", White, {{x, 0.068f, z}, Vector3(0.022f), {0, 900 * x, 0}});
}

void ShapeJug(SceneNode& jug) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(jug, "Belly", disc, Tin, {{0, -0.03f, 0}, {0.15f, 0.12f, 0.15f}});
    AddShape(jug, "Neck", disc, Tin, {{0, 0.055f, 0}, {0.115f, 0.06f, 0.115f}});
    AddShape(jug, "Milk", disc, White, {{0, 0.06f, 0}, {0.095f, 0.056f, 0.095f}});
    AddBox(jug, "Spout", Tin, {{-0.062f, 0.075f, 0}, {0.05f, 0.02f, 0.04f}, {0, 0, -24}});
    AddGrip(jug, Dark, 0.07f, 0.09f);
    MakeHoldable(jug, {0, 0, 0}, {0.16f, 0.18f, 0.15f});
    // The barista holds it for as long as the machine is at work.
    jug.Add<Audio::AudioEffectTrigger>()._audioData = Ref(&AssetOf(BuildGurgle));
}

// A bundle of letters with a ribbon round it.
void ShapeLetters(SceneNode& letters) {
    for (int i = 0; i < 5; ++i) {
        const auto number = static_cast<float>(i);
        const Vector3 place(
            0.012f * std::sin(number * 2.4f), 0.01f * std::cos(number * 1.9f), 0.013f * (number - 2));
        AddBox(letters, "Letter", i % 2 == 0 ? White : Color32(236, 222, 194),
            {place, {0.24f, 0.16f, 0.01f}, {0, 0, 4 * std::sin(number * 3.1f)}});
    }
    AddBox(letters, "Stamp", Red, {{0.08f, 0.045f, 0.033f}, {0.035f, 0.04f, 0.004f}});
    AddBox(letters, "Ribbon", Sea, {{-0.03f, 0, 0}, {0.018f, 0.172f, 0.075f}});
    MakeHoldable(letters, {0, 0, 0}, {0.26f, 0.18f, 0.08f});
}

void ShapeNewspapers(SceneNode& papers) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    for (const auto& [x, z] : {std::pair(-0.045f, 0.0f), {0.045f, 0.01f}, {0, 0.065f}}) {
        AddShape(papers, "Paper", disc, {236, 232, 222}, {{x, 0, z}, {0.088f, 0.34f, 0.088f}, {0, 0, 4 * x}});
        AddShape(papers, "Print", disc, Dark, {{x, 0.1f, z}, {0.09f, 0.05f, 0.09f}, {0, 0, 4 * x}});
    }
    AddShape(papers, "String", disc, Sea, {{0, -0.03f, 0.025f}, {0.2f, 0.016f, 0.17f}});
    MakeHoldable(papers, {0, 0, 0.02f}, {0.2f, 0.34f, 0.18f});
}

void ShapeBalloon(SceneNode& balloon) {
    auto& shapes = Part<Primitives>();
    AddShape(balloon, "String", shapes.Cylinder(), White, {{0, 0.36f, 0}, {0.012f, 0.8f, 0.012f}});
    AddShape(balloon, "Knot", shapes.Sphere(), Red, {{0, 0.77f, 0}, {0.06f, 0.05f, 0.06f}});
    AddShape(balloon, "Skin", shapes.Sphere(), Red, {{0, 1.01f, 0}, {0.4f, 0.48f, 0.4f}});
    AddShape(balloon, "Shine", shapes.Sphere(), White,
        {{-0.1f, 1.12f, 0.125f}, {0.07f, 0.1f, 0.05f}, {0, 0, -30}});
    MakeHoldable(balloon, {0, 0.6f, 0}, {0.4f, 1.3f, 0.4f});
}

// Plays a guitar: the right hand holds the neck, and the left one strums.
Content::Avatar::Pose Strumming(float down) {
    using Content::Avatar::Side;
    Content::Avatar::Pose pose;
    pose.Arm(Side::Right, 30, 34, 92, -18).Hand(Side::Right, 10, 70);
    return pose.Arm(Side::Left, 24, 10, 90 - 16 * down, 42).Hand(Side::Left, 20 * down, 30);
}

void BuildPlaying(PlayerHoldableAnimationData& playing) {
    const auto clip = Make<AnimationClip>();
    Content::Avatar::Animate(*clip, {{0, Strumming(0)}, {0.35f, Strumming(1)}, {0.8f, Strumming(0)}}, true);
    playing._overrides._variant = DefaultVariants::SimpleLoop;
    playing._overrides.Add(PlayerClips::HOLDABLE_SIMPLE_LOOP, *clip);
}

void ShapeGuitar(SceneNode& guitar) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    const auto addDisc = [&](const char* name, const Color32& color, float height, float size, float depth) {
        AddShape(guitar, name, disc, color, {{0, height, 0}, {size, depth, size}, {90, 0, 0}});
    };
    AddBox(guitar, "Neck", Wood, {{0, 0, 0}, {0.05f, 0.6f, 0.035f}});
    AddBox(guitar, "Head", Dark, {{0, 0.34f, 0}, {0.09f, 0.14f, 0.03f}});
    addDisc("Shoulder", Spruce, -0.38f, 0.3f, 0.1f);
    addDisc("Belly", Spruce, -0.6f, 0.42f, 0.1f);
    addDisc("Hole", Dark, -0.46f, 0.12f, 0.106f);
    AddBox(guitar, "Bridge", Dark, {{0, -0.68f, 0}, {0.16f, 0.03f, 0.12f}});
    MakeHoldable(guitar, {0, -0.2f, 0}, {0.42f, 1.22f, 0.12f});
    // The guitar lies across the player's lap.
    SceneNode& grip = guitar.AddChild("Grip");
    grip.Transform().SetLocalPosition({0, 0, -0.05f});
    grip.Transform().SetLocalEuler({-30, -29, 101});
    guitar.Get<SlotSystem::OccupantView>()->_pivot = grip.Transform();
    guitar.Add<Audio::SpatialMusicTrigger>()._audioData = Ref(&AssetOf(BuildStrumming));
}

}

void BuildApple(HoldableItem& item) {
    Configure(item, 11, "HoldableApple", "Apple", TagId::EatAndDrink);
    item.ObjectTemplate = {ShapeApple};
    MakeEdible(item, ComposeBite);
}

void BuildCoffee(HoldableItem& item) {
    Configure(item, 13, "HoldableCoffee", "Coffee", TagId::EatAndDrink);
    item.ObjectTemplate = {ShapeCoffee};
    item.Cloneable = false;
    MakeEdible(item);
}

void BuildHotChocolate(HoldableItem& item) {
    Configure(item, 14, "HoldableHotChocolate", "Hot chocolate", TagId::EatAndDrink);
    item.ObjectTemplate = {ShapeHotChocolate};
    item.Cloneable = false;
    MakeEdible(item);
}

void BuildJug(HoldableItem& item) {
    Configure(item, 15, "HoldableJug", "Jug", TagId::Profession);
    item.ObjectTemplate = {ShapeJug};
    item.Cloneable = false;
}

HoldableItem& Lemonade() {
    return AssetOf(BuildCan<2>);
}

void BuildGuitar(HoldableItem& item) {
    Configure(item, 21, "HoldableGuitar", "Guitar", TagId::Leisure);
    AddTag(item, TagId::StorePack);
    item.ObjectTemplate = {ShapeGuitar};
    item.States[0].PlayerAnimation = AssetOf(BuildPlaying);
}

void BuildIceCream(HoldableItem& item) {
    Configure(item, 12, "HoldableIceCream", "Ice cream", TagId::EatAndDrink);
    item.ObjectTemplate = {ShapeIceCream};
    MakeEdible(item);
}

void BuildLetters(HoldableItem& item) {
    Configure(item, 31, "HoldableLetters", "Letters", TagId::Profession);
    item.ObjectTemplate = {ShapeLetters};
    item.Cloneable = false;
}

void BuildNewspapers(HoldableItem& item) {
    Configure(item, 32, "HoldableNewspapers", "Newspapers", TagId::Profession);
    item.ObjectTemplate = {ShapeNewspapers};
    item.Cloneable = false;
}

void BuildBalloon(HoldableItem& item) {
    Configure(item, 22, "HoldableBalloon", "Balloon", TagId::Leisure);
    item.ObjectTemplate = {ShapeBalloon};
}

void BuildHoldableItems(ItemSystem::ListOfItems& list) {
    for (HoldableItem* const item : {&AssetOf(BuildCan<0>), &AssetOf(BuildCan<1>), &AssetOf(BuildCan<2>),
             &AssetOf(BuildCan<3>), &AssetOf(BuildApple), &AssetOf(BuildIceCream), &AssetOf(BuildGuitar),
             &AssetOf(BuildBalloon), &AssetOf(BuildCoffee), &AssetOf(BuildHotChocolate), &AssetOf(BuildJug)})
        list.Items.emplace_back(item);
    for (const auto& build : {BuildLetters, BuildNewspapers})
        list.Items.emplace_back(&AssetOf(build));
    for (const auto& build : {BuildWaterPistol, BuildBubbleBlaster, BuildGardenShower, BuildBalloonThrower})
        list.Items.emplace_back(&AssetOf(build));
}

}
