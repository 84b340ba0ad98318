#include "content/items/Gestures.h"

#include "content/avatar/Motions.h"
#include "content/avatar/Posing.h"
#include "content/items/Tags.h"
#include "content/sounds/Gestures.h"
#include "world/items/GestureItem.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Animation::PlayerGestureAnimationData;
using Content::Avatar::Animate;
using Content::Avatar::Bone;
using Content::Avatar::Pose;
using Content::Avatar::Side;
using Content::Avatar::SignOf;
using Content::Avatar::Standing;
using Content::Avatar::Wave;
using Gestures::GestureItem;
using Quenlow::AnimatorExtras::DefaultVariants;
using Quenlow::AnimatorExtras::PlayerClips;
using Quenlow::Zimbary::Localization::LocalizationKey;
namespace TagId = TagSystem::TagId;

namespace {

constexpr std::array Sides{Side::Left, Side::Right};

// An envelope that rises smoothly from 0 to 1 at the beginning and falls back at the end. `in` and `out` are
// the shares of the time that this takes.
float Held(float time, float in, float out) {
    return glm::smoothstep(0.0f, in, time) * (1 - glm::smoothstep(1 - out, 1.0f, time));
}

// --- Reactions, which end by themselves ---

Pose Greeting(float time) {
    const float up = Held(time, 0.16f, 0.18f);
    const float swing = Wave(time * 3.5f) * up;
    Pose pose = Standing(0);
    pose.Turn(Bone::Chest, 1, -4 * up, 3 * up).Turn(Bone::Head, -4 * up, 0, -5 * up - 2 * swing);
    pose.Arm(Side::Right, 3 + 8 * up, 10 + 92 * up, 16 + 74 * up + 24 * swing, 12 - 100 * up);
    return pose.Hand(Side::Right, 6 - 14 * swing, 22 - 22 * up);
}

Pose Clapping(float time) {
    const float up = Held(time, 0.12f, 0.14f);
    const float open = (0.5f + 0.5f * Wave(time * 7)) * up;
    Pose pose = Standing(0);
    pose.Turn(Bone::Chest, 1 - 4 * up).Turn(Bone::Head, 3 * Wave(time * 3.5f) * up, 0, 3 * up);
    for (const Side side : Sides) {
        pose.Arm(side, 3 + 32 * up, 10 + 4 * open, 16 + 72 * up, 12 + 26 * up - 24 * open);
        pose.Hand(side, 6 - 6 * up, 22 - 20 * up);
    }
    return pose;
}

Pose Laughing(float time) {
    const float up = Held(time, 0.15f, 0.2f);
    const float shake = Wave(time * 9) * up;
    Pose pose = Standing(0);
    pose.Turn(Bone::Spine, 1 + 9 * up + 2 * shake).Turn(Bone::Chest, 1 + 7 * up + 3 * shake);
    pose.Turn(Bone::Head, -20 * up + 3 * shake, 0, 6 * up);
    pose.Stretch(Bone::Mouth, {1 + 0.25f * up, 1 + 1.4f * up, 1});
    for (const Side side : Sides)
        pose.Arm(side, 3 + 22 * up, 10 + 12 * up, 16 + 86 * up, 12 + 44 * up).Hand(side, 10, 22);
    return pose;
}

Pose Pointing(float time) {
    const float up = Held(time, 0.16f, 0.2f);
    Pose pose = Standing(0);
    pose.Turn(Bone::Chest, 1, -10 * up).Turn(Bone::Head, -2 * up, 6 * up);
    pose.Arm(Side::Right, 3 + 82 * up, 10 + 6 * up, 16 - 12 * up, 12)
        .Hand(Side::Right, 6 - 6 * up, 22 + 20 * up);
    return pose.Arm(Side::Left, 3 - 14 * up, 10 + 26 * up, 16 + 72 * up, 12 + 42 * up);
}

Pose Bowing(float time) {
    const float down = Held(time, 0.35f, 0.35f);
    Pose pose = Standing(0);
    pose.Move(Bone::Hips, {0, -0.014f, -0.1f * down}).Turn(Bone::Hips, 22 * down);
    pose.Turn(Bone::Spine, 1 + 20 * down).Turn(Bone::Chest, 1 + 14 * down).Turn(Bone::Head, 14 * down);
    for (const Side side : Sides)
        pose.PlaceFoot(side, {.Place = {SignOf(side) * -0.01f, 0, 0}, .Outwards = 9, .KneeOut = 4});
    pose.Arm(Side::Right, 3 + 26 * down, 10, 16 + 74 * down, 12 + 62 * down);
    return pose.Arm(Side::Left, 3 - 20 * down, 10 + 34 * down, 16, 12).Hand(Side::Left, 0, 22 - 14 * down);
}

Pose Cheering(float time) {
    const float up = Held(time, 0.14f, 0.2f);
    const float hop = std::abs(Wave(time * 2)) * up;
    Pose pose = Standing(0);
    pose.Move(Bone::Hips, {0, -0.05f * up + 0.2f * hop, 0}).Turn(Bone::Chest, 1 - 8 * up);
    pose.Turn(Bone::Head, -12 * up).Stretch(Bone::Mouth, {1 + 0.2f * up, 1 + 1.1f * up, 1});
    for (const Side side : Sides) {
        pose.Arm(side, 3, 10 + 138 * up, 16 + 10 * up - 14 * hop, 12).Hand(side, 0, 22 + 50 * up);
        pose.PlaceFoot(side, {.Place = {SignOf(side) * 0.03f * up, std::max(0.0f, 0.2f * hop - 0.06f), 0},
                                 .Heel = 50 * hop,
                                 .Outwards = 9,
                                 .KneeOut = 6});
    }
    return pose;
}

// --- Dances, which loop until the player ends them ---

// The hips turn one way and the arms the other.
Pose Twisting(float time) {
    const float twist = Wave(time * 2);
    const float dip = std::abs(Wave(time));
    Pose pose;
    pose.Move(Bone::Hips, {0.03f * Wave(time), -0.07f - 0.07f * dip, 0}).Turn(Bone::Hips, 4, 24 * twist, 0);
    pose.Turn(Bone::Spine, 4, -22 * twist)
        .Turn(Bone::Chest, 2, -20 * twist)
        .Turn(Bone::Head, 0, 14 * twist, 5 * Wave(time));
    for (const Side side : Sides) {
        pose.Arm(side, 22 + 26 * twist * SignOf(side), 24, 88, 10).Hand(side, 0, 70);
        pose.PlaceFoot(side, {.Place = {SignOf(side) * 0.05f, 0, 0},
                                 .Heel = 14 + 10 * twist * SignOf(side),
                                 .Outwards = 8 + 14 * twist * SignOf(side),
                                 .KneeOut = 8});
    }
    return pose;
}

// One arm points up to the side and down again.
Pose Discoing(float time) {
    const float up = 0.5f + 0.5f * std::clamp(1.7f * Wave(time), -1.0f, 1.0f);
    const float step = Wave(time * 2);
    Pose pose;
    pose.Move(Bone::Hips, {0.06f * Lerp(1, -1, up), -0.06f + 0.025f * step, 0});
    pose.Turn(Bone::Hips, 0, Lerp(-12, 10, up), Lerp(5, -5, up)).Turn(Bone::Spine, 2, 0, Lerp(-5, 7, up));
    pose.Turn(Bone::Chest, Lerp(6, -6, up), Lerp(14, -10, up))
        .Turn(Bone::Head, Lerp(12, -16, up), Lerp(18, -24, up));
    pose.Arm(Side::Right, Lerp(44, 0, up), Lerp(-16, 142, up), Lerp(20, 4, up), Lerp(30, 0, up));
    pose.Hand(Side::Right, 0, 44);
    pose.Arm(Side::Left, -12, 34, 92, 62).Hand(Side::Left, 20, 20);
    return pose
        .PlaceFoot(
            Side::Right, {.Place = {0.1f, 0, 0.02f}, .Heel = Lerp(26, 0, up), .Outwards = 16, .KneeOut = 8})
        .PlaceFoot(
            Side::Left, {.Place = {-0.08f, 0, 0}, .Heel = Lerp(0, 30, up), .Outwards = 14, .KneeOut = 8});
}

// The arms are spread, and a wave runs through them from one hand to the other.
Pose Swaying(float time) {
    Pose pose;
    const float sway = Wave(time);
    pose.Move(Bone::Hips, {0.07f * sway, -0.05f + 0.02f * Wave(time * 2), 0})
        .Turn(Bone::Hips, 0, 6 * sway, -5 * sway);
    pose.Turn(Bone::Spine, 0, 0, 5 * sway).Turn(Bone::Chest, -4, 0, 6 * Wave(time - 0.1f));
    pose.Turn(Bone::Head, 0, 12 * sway, -7 * sway);
    for (const Side side : Sides) {
        const float late = side == Side::Left ? 0.0f : 0.35f;
        pose.Arm(side, 6, 86 + 24 * Wave(time * 2 - late), 18 + 16 * Wave(time * 2 - late - 0.15f), -80);
        pose.Hand(side, 26 * Wave(time * 2 - late - 0.3f), 6);
        pose.PlaceFoot(side, {.Place = {SignOf(side) * 0.05f, 0, 0},
                                 .Heel = std::max(0.0f, -26 * sway * SignOf(side)),
                                 .Outwards = 10,
                                 .KneeOut = 8});
    }
    return pose;
}

// --- Poses ---

Pose WithFoldedArms(float time) {
    Pose pose = Standing(time);
    pose.Turn(Bone::Head, -4, 4 * Wave(time), 4);
    pose.Arm(Side::Right, 26, 8, 92, 66).Hand(Side::Right, 0, 20);
    return pose.Arm(Side::Left, 34, 8, 92, 64).Hand(Side::Left, 0, 20);
}

// Hands on the hips, looking into the distance.
Pose LikeAHero(float time) {
    Pose pose = Standing(time);
    pose.Turn(Bone::Chest, -8 - 1.2f * Wave(time * 2)).Turn(Bone::Head, -6, 20 + 3 * Wave(time));
    for (const Side side : Sides) {
        pose.Arm(side, -22, 48, 88, 62).Hand(side, 20, 30);
        pose.PlaceFoot(side, {.Place = {SignOf(side) * 0.1f, 0, 0}, .Outwards = 14, .KneeOut = 4});
    }
    return pose;
}

// One arm raised in victory.
Pose LikeAChampion(float time) {
    const float breath = Wave(time);
    Pose pose = Standing(0);
    pose.Turn(Bone::Chest, -7 - breath, 0, -2).Turn(Bone::Head, -8, 0, 4);
    pose.Stretch(Bone::Mouth, {1.15f, 1.7f, 1});
    pose.Arm(Side::Right, 0, 150 + breath, 12, 0).Hand(Side::Right, 0, 80);
    pose.Arm(Side::Left, -16, 44, 90, 60).Hand(Side::Left, 20, 40);
    for (const Side side : Sides)
        pose.PlaceFoot(side, {.Place = {SignOf(side) * 0.08f, 0, 0}, .Outwards = 14, .KneeOut = 4});
    return pose;
}

// --- The list ---

struct Motion {
    Pose (*At)(float time);
    float Seconds;
};

struct Entry {
    int Id;
    const char* Key;
    const char* Name;
    const char* Tag;
    DefaultVariants Variant;
    Motion Movement;
    SoundData (*Sound)();
    // The tag that locks the gesture; null if every player has it.
    const char* Lock = nullptr;
};

constexpr std::array Entries{
    Entry{1, "GestureWave", "Wave", TagId::Reaction, DefaultVariants::Once, {Greeting, 2.4f}, ComposeHello},
    Entry{2, "GestureClap", "Clap", TagId::Reaction, DefaultVariants::Once, {Clapping, 2.6f}, ComposeClaps},
    Entry{3, "GestureLaugh", "Laugh", TagId::Reaction, DefaultVariants::Once, {Laughing, 2.6f}, ComposeLaugh},
    Entry{4, "GesturePoint", "Point", TagId::Reaction, DefaultVariants::Once, {Pointing, 2}, ComposeHey},
    Entry{5, "GestureBow", "Bow", TagId::Reaction, DefaultVariants::Once, {Bowing, 2.4f}, ComposeBow},
    Entry{6, "GestureCheer", "Cheer", TagId::Reaction, DefaultVariants::Once, {Cheering, 2.4f}, ComposeCheer},
    Entry{11, "GestureTwist", "Twist", TagId::Dance, DefaultVariants::SimpleLoop, {Twisting, 1.6f},
        ComposeTwist},
    Entry{12, "GestureDisco", "Disco", TagId::Dance, DefaultVariants::SimpleLoop, {Discoing, 1.7f},
        ComposeDisco, TagId::StorePack},
    Entry{13, "GestureSway", "Sway", TagId::Dance, DefaultVariants::SmoothLoop, {Swaying, 2.6f}, ComposeSway},
    Entry{21, "GestureArms", "Fold your arms", TagId::Pose, DefaultVariants::SmoothLoop, {WithFoldedArms, 5},
        ComposeHm},
    Entry{
        22, "GestureHero", "Hero", TagId::Pose, DefaultVariants::SmoothLoop, {LikeAHero, 5}, ComposeFanfare},
    Entry{23, "GestureChampion", "Champion", TagId::Pose, DefaultVariants::SimpleLoop, {LikeAChampion, 2},
        ComposeFanfare},
};

template <std::size_t Number>
void BuildMovement(PlayerGestureAnimationData& data) {
    constexpr const Entry& gesture = Entries[Number];
    using enum PlayerClips;
    const auto movement = Make<AnimationClip>();
    constexpr int KeysPerSecond = 16;
    const int keys = static_cast<int>(gesture.Movement.Seconds * KeysPerSecond);
    Animate(*movement, gesture.Movement.Seconds, gesture.Variant != DefaultVariants::Once, keys,
        gesture.Movement.At);
    data._overrides._variant = gesture.Variant;
    switch (gesture.Variant) {
    case DefaultVariants::Once:
        data._overrides.Add(SIMPLE_GESTURE, *movement);
        break;
    case DefaultVariants::SimpleLoop:
        data._overrides.Add(GESTURE_SIMPLE_LOOP, *movement);
        break;
    case DefaultVariants::SmoothLoop: {
        const auto beginning = Make<AnimationClip>();
        Animate(*beginning, {{0, Standing(0)}, {0.45f, gesture.Movement.At(0)}});
        data._overrides.Add(GESTURE_SMOOTH_LOOP_IN, *beginning);
        data._overrides.Add(GESTURE_SMOOTH_LOOP, *movement);
        break;
    }
    }
}

template <std::size_t Number>
void BuildGesture(GestureItem& item) {
    constexpr const Entry& gesture = Entries[Number];
    item._id = gesture.Id;
    item._nameLocalizationKey = LocalizationKey(gesture.Key, gesture.Name);
    item._itemTags = {TagSystem::TagListing::GetById(gesture.Tag)};
    if (gesture.Lock)
        AddTag(item, gesture.Lock);
    item._animationOverride = AssetOf(BuildMovement<Number>);
    const bool isDance = std::string_view(gesture.Tag) == TagId::Dance;
    item._audioEffect = {gesture.Sound, isDance ? MakeDanceMusic : MakeGestureSound};
}

template <std::size_t... Numbers>
void AddAll(ItemSystem::ListOfItems& list, std::index_sequence<Numbers...>) {
    (list.Items.emplace_back(&AssetOf(BuildGesture<Numbers>)), ...);
}

}

void BuildGestures(ItemSystem::ListOfItems& list) {
    AddAll(list, std::make_index_sequence<Entries.size()>());
}

}
