/*
 * Computes the basic body and face animations of people as keyframes. BaseClip looks a clip up by
 * its name and, if there is none yet, has Build choose the function that fills it. Most of these
 * functions describe a pose by one or two numbers, such as the time or the depth of a crouch, and
 * hand Animate either that function to sample or a list of timed poses. Sampled loops run from
 * time 0 to 1 and use whole numbers of waves, so that their end meets their start. Several clips
 * begin or end in a shared pose, such as Standing(0) or Holding(1), so a change to one of these
 * poses affects them all.
 */
#include "content/avatar/Motions.h"

#include "engine/core/Runtime.h"
#include "sculpting/Fields.h"

namespace Content::Avatar {

using namespace Engine;
using Quenlow::AnimatorExtras::PlayerClips;
using Sculpting::SmoothStep;

namespace {

// Offset, rotation and scale of a lid's bone. An open lid has no offset, no rotation and a scale
// of 1.
struct LidPose {
    Vector3 Place;
    Quaternion Turn;
    Vector3 Scale;
};

// The pose of a lid that is open at 0 and closed at 1. It turns, so that it lies on the round face in the
// end, and is lifted over the middle of the eye on the way.
LidPose LidAt(float closed) {
    // The product is 0 at both ends and greatest halfway: at 0.5 the lift is 0.012, just when the
    // lid's height has shrunk to 0.075 of its size.
    const float lift = 0.048f * closed * (1 - closed);
    return {{0, -0.02f * closed, lift}, FromEuler(-14 * closed, 0, 0), {1, 1 - 1.85f * closed, 1}};
}

constexpr std::array Sides{Side::Left, Side::Right};

}

// The figure breathes twice and shifts its weight once per cycle. In the idle clip of 5.6 seconds,
// a breath thus takes 2.8 seconds. The late waves let neck, head and arms trail behind the trunk.
// Factors of time must stay whole numbers, or the loop would jump at its end.
Pose Standing(float time) {
    const float breath = Wave(time * 2);
    const float late = Wave(time * 2 - 0.12f);
    const float shift = Wave(time);
    const float lateShift = Wave(time - 0.08f);
    Pose pose;
    // The hips sink a little towards either side: they are 0.014 below their rest point in the
    // middle and 0.018 at both extremes.
    pose.Move(Bone::Hips, {0.02f * shift, -0.014f - 0.004f * std::abs(shift), 0});
    pose.Turn(Bone::Hips, 0, 2 * shift, -1.8f * shift);
    pose.Turn(Bone::Spine, 1 - 0.5f * breath, -1.5f * shift, 1.4f * shift);
    pose.Turn(Bone::Chest, 1 - 1.2f * breath, -1 * shift, 1.2f * lateShift);
    pose.Stretch(Bone::Chest, Vector3(1 + 0.008f * breath, 1, 1 + 0.018f * breath));
    pose.Turn(Bone::Neck, 0.6f * late, 1 * lateShift, -0.6f * lateShift);
    pose.Turn(Bone::Head, 0.8f * late, 3 * Wave(time - 0.2f), -1.2f * lateShift);
    for (const Side side : Sides) {
        pose.Turn(side == Side::Left ? Bone::LeftShoulder : Bone::RightShoulder, 0, 0,
            SignOf(side) * 1.5f * breath);
        pose.Arm(side, 3 + 1.5f * late + 2 * lateShift * SignOf(side), 10 + 1.2f * late, 16 + 2 * late, 12);
        pose.Hand(side, 6, 22 + 3 * late);
        pose.PlaceFoot(side, {.Place = {SignOf(side) * -0.01f, 0, side == Side::Left ? 0.012f : -0.012f},
                                 .Outwards = 9,
                                 .KneeOut = 4});
    }
    return pose;
}

namespace {

void BuildIdle(AnimationClip& clip) {
    Animate(clip, 5.6f, true, 16, Standing);
}

// The start of a jump, just after the feet have left the ground.
void BuildJumpIn(AnimationClip& clip) {
    // Goes from the push off the ground at 0 to the stretched pose at 1.
    const auto poseAt = [](float up) {
        Pose pose;
        pose.Turn(Bone::Spine, Lerp(6, -4, up)).Turn(Bone::Chest, Lerp(4, -5, up));
        pose.Turn(Bone::Neck, Lerp(-6, -4, up)).Turn(Bone::Head, Lerp(-8, -6, up));
        for (const Side side : Sides) {
            pose.Arm(side, Lerp(-24, 48, up), Lerp(14, 48, up), Lerp(20, 26, up), 10).Hand(side, 0, 16);
            // One leg is a little ahead of the other.
            const float ahead = side == Side::Left ? 10.0f : -6.0f;
            // At 0 both thighs are level with each other; they part only as the figure rises, to
            // 10 degrees on the left and -6 on the right.
            pose.Leg(side, ahead * up, 4, 4 + 10 * up);
            pose.Turn(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot, Lerp(38, 48, up));
        }
        return pose;
    };
    // The last two keys are equal, which holds the stretched pose from 0.16 to 0.2 seconds.
    Animate(clip, {{0, poseAt(0)}, {0.16f, poseAt(1)}, {0.2f, poseAt(1)}});
    clip.AddEvent(0.04f, "TriggerJump");
}

// The pose in the air for both the top of a jump and the fall. `flutter` moves the limbs around
// the angles given by `arms` and `knees`. The sign of the side staggers the legs: with knees at 34
// and no flutter, one leg gets 50 degrees with a bend of 54.2, the other 18 degrees with a bend of
// 78.2.
Pose Flying(float arms, float knees, float flutter) {
    Pose pose;
    pose.Turn(Bone::Hips, 4).Turn(Bone::Spine, 3).Turn(Bone::Chest, -2).Turn(Bone::Head, 4);
    for (const Side side : Sides) {
        const float sign = SignOf(side);
        pose.Arm(side, 20 + 4 * flutter * sign, arms + 6 * flutter, 28 - 5 * flutter, 10).Hand(side, -6, 8);
        pose.Leg(side, knees + 16 * sign + 3 * flutter * sign, 7, knees * 1.3f + 22 - 12 * sign);
        pose.Turn(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot, 28);
    }
    return pose;
}

void BuildJumpTop(AnimationClip& clip) {
    Animate(clip, 0.8f, true, 8, [](float time) { return Flying(72, 34, Wave(time)); });
}

void BuildFall(AnimationClip& clip) {
    // The fall holds the arms higher and flutters harder than the top of the jump: the arms swing
    // by 13.2 degrees every 0.45 seconds instead of 6 every 0.8.
    Animate(clip, 0.45f, true, 8, [](float time) { return Flying(112, 14, 2.2f * Wave(time)); });
}

void BuildLanding(AnimationClip& clip) {
    // `depth` says how far the figure gives way. The constant terms repeat the middle values of
    // Standing, so that at 0 the figure is close to the idle pose; change them together. At 1 the
    // hips are 0.214 below their rest point.
    const auto poseAt = [](float depth) {
        Pose pose = Standing(0);
        pose.Move(Bone::Hips, {0, -0.014f - 0.2f * depth, -0.03f * depth});
        pose.Turn(Bone::Hips, 8 * depth).Turn(Bone::Spine, 1 + 12 * depth).Turn(Bone::Chest, 1 + 10 * depth);
        pose.Turn(Bone::Neck, -10 * depth).Turn(Bone::Head, -8 * depth);
        for (const Side side : Sides) {
            pose.Arm(side, 3 + 12 * depth, 10 + 42 * depth, 16 + 24 * depth, 12)
                .Hand(side, 6, 22 - 20 * depth);
            pose.PlaceFoot(side, {.Place = {SignOf(side) * (0.05f * depth - 0.01f), 0, 0},
                                     .Outwards = 9,
                                     .KneeOut = 4 + 14 * depth});
        }
        return pose;
    };
    // The figure touches down already a little bent, is lowest after 0.09 seconds and then rises
    // more slowly to the standing pose.
    Animate(clip, {{0, poseAt(0.35f)}, {0.09f, poseAt(1)}, {0.3f, poseAt(0.2f)}, {0.42f, poseAt(0)}});
    clip.AddEvent(0.05f, "TriggerFallImpact");
}

// Lying in the water, with the head above it. The water reaches up to the hips of a standing figure.
Pose Afloat(float pitch, float roll) {
    Pose pose;
    pose.Move(Bone::Hips, {0, -0.66f, -0.3f});
    pose.Turn(Bone::Hips, pitch, 0, roll);
    // Trunk, neck and head together bend back by 72 degrees. This undoes most of the pitch of the
    // hips: at a pitch of 80, the head is left only 8 degrees from upright.
    pose.Turn(Bone::Spine, -8).Turn(Bone::Chest, -10, 0, -roll * 0.4f);
    pose.Turn(Bone::Neck, -28).Turn(Bone::Head, -26, 0, 0);
    return pose;
}

void BuildSwimming(AnimationClip& clip) {
    Animate(clip, 1.1f, true, 24, [](float time) {
        Pose pose = Afloat(80, 10 * Wave(time));
        for (const Side side : Sides) {
            // The left arm is half a turn ahead, so the arms alternate. Each makes one full circle
            // per cycle and ends at the angle where it began. With 24 keys, it turns about 15
            // degrees from one to the next.
            const float own = time + (side == Side::Left ? 0.5f : 0.0f);
            // The arm swings over the water to the front, then back through it.
            pose.Arm(side, -360 * own, 12 + 8 * Wave(own), 18 + 26 * (0.5f + 0.5f * Wave(own + 0.1f)))
                .Hand(side, 0, 4);
            // Three kicks fall on each cycle of the arms, with the legs in opposite phase. The
            // knee straightens as the thigh comes forward: the thigh goes from -20 to 8 degrees
            // while the bend goes from 22 to 2.
            const float kick = Wave(time * 3 + (side == Side::Left ? 0.5f : 0.0f));
            pose.Leg(side, 14 * kick - 6, 3, 12 - 10 * kick);
            pose.Turn(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot, 40);
        }
        return pose;
    });
}

void BuildFloating(AnimationClip& clip) {
    Animate(clip, 2.6f, true, 16, [](float time) {
        Pose pose = Afloat(76, 2 * Wave(time));
        // Gives the whole offset again, with the height from Afloat as its middle, so that the
        // body bobs by 0.025 twice per cycle. The two heights must be changed together.
        pose.Move(Bone::Hips, {0, -0.66f + 0.025f * Wave(time * 2), -0.3f});
        for (const Side side : Sides) {
            // Both arms share this phase and stroke together, unlike in swimming; only the legs
            // alternate.
            const float stroke = Wave(time * 2 + 0.1f);
            pose.Arm(side, 100 + 16 * stroke, 42 + 18 * Wave(time * 2 - 0.15f), 34 - 12 * stroke, 10)
                .Hand(side, 0, 4);
            const float kick = Wave(time * 2 + (side == Side::Left ? 0.5f : 0.0f));
            pose.Leg(side, 9 * kick - 4, 8, 16 - 12 * kick);
            pose.Turn(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot, 36);
        }
        return pose;
    });
}

// The figure staggers and falls on its back.
void BuildDeath(AnimationClip& clip) {
    Pose stagger = Standing(0);
    stagger.Move(Bone::Hips, {0, -0.08f, -0.1f})
        .Turn(Bone::Hips, -16)
        .Turn(Bone::Chest, 10)
        .Turn(Bone::Head, 14);
    // The pose on the back. `height` lifts the hips above their lowest place, `pitch` tips the
    // body backwards and `knees` draws up the left leg alone. The legs are set by angles, not by
    // places on the ground as in the stagger.
    const auto lying = [](float height, float pitch, float knees) {
        Pose pose;
        pose.Move(Bone::Hips, {0, -1.03f + height, -0.32f}).Turn(Bone::Hips, pitch, 6, 0);
        pose.Turn(Bone::Spine, 3).Turn(Bone::Chest, 2).Turn(Bone::Neck, 8, 0, 3).Turn(Bone::Head, 6, 14, 4);
        pose.Arm(Side::Left, 20, 72, 24).Arm(Side::Right, 12, 58, 40, 20);
        pose.Leg(Side::Left, knees, 10, knees * 1.5f).Leg(Side::Right, 6, 14, 10);
        pose.Turn(Bone::LeftFoot, 14).Turn(Bone::RightFoot, 20);
        return pose;
    };
    for (const Side side : Sides) {
        stagger.Arm(side, 40, 48, 30);
        // The right foot steps back by 0.16 while the hips move back by 0.1.
        stagger.PlaceFoot(side, {.Place = {0, 0, side == Side::Left ? 0.05f : -0.16f}, .Outwards = 9});
    }
    // The body hits the ground at 0.62 seconds, bounces up by 0.04 and settles at 0.17, while the
    // left knee sinks from 50 to 34 degrees.
    Animate(clip, {{0, Standing(0)}, {0.2f, stagger}, {0.62f, lying(0.2f, -82, 50)},
                      {0.74f, lying(0.24f, -84, 44)}, {0.9f, lying(0.17f, -88, 34)}});
}

// Sitting at the figure's origin, which is the place of the seat.
Pose Sitting(float time) {
    const float breath = Wave(time * 2);
    const float shift = Wave(time);
    Pose pose;
    pose.Move(Bone::Hips, {0, -0.87f, 0});
    pose.Turn(Bone::Hips, -4)
        .Turn(Bone::Spine, 3 - 0.5f * breath, 0, 0.8f * shift)
        .Turn(Bone::Chest, 3 - 1.2f * breath);
    pose.Stretch(Bone::Chest, Vector3(1 + 0.008f * breath, 1, 1 + 0.018f * breath));
    pose.Turn(Bone::Neck, 0, 2 * shift)
        .Turn(Bone::Head, 0.8f * breath, 5 * Wave(time - 0.15f), -1.5f * shift);
    for (const Side side : Sides) {
        pose.Arm(side, 34, 7, 42, 26).Hand(side, 4, 12);
        // The lower legs swing by 3 degrees, the right one 0.3 of a cycle apart from the left, so
        // that they don't move as one.
        pose.Leg(side, 84, 7, 80 + 3 * Wave(time + (side == Side::Left ? 0.0f : 0.3f)));
        pose.Turn(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot, 8);
    }
    return pose;
}

// Holding a thing before the body with the right hand. `lifted` raises it to the face, from 0 to 1.
Pose Holding(float lifted) {
    // Sets only the right shoulder, arm and hand, and leaves the rest of the body out of the pose.
    Pose pose;
    pose.Turn(Bone::RightShoulder, 0, 0, 2 * lifted);
    pose.Arm(Side::Right, Lerp(16, 48, lifted), Lerp(10, 16, lifted), Lerp(72, 98, lifted), 14)
        .Hand(Side::Right, 0, 74);
    return pose;
}

void BuildHoldingUp(AnimationClip& clip) {
    Animate(clip, 3, true, 6, [](float time) { return Holding(1 + 0.04f * Wave(time)); });
}

}

Gait Walking() {
    // The defaults of Gait are the walk. Changing one changes the walk, and also the run where
    // Running doesn't set that field: Outwards, Sway, Roll and ArmForward.
    return {};
}

Gait Running() {
    Gait gait;
    gait.Speed = 6;
    gait.Length = 0.66f;
    // Each foot is down for 0.21 of the cycle and the steps are half a cycle apart, so twice per
    // cycle both feet are in the air for 0.29 of it.
    gait.Contact = 0.21f;
    gait.Lift = 0.3f;
    gait.Kick = 95;
    gait.Width = -0.05f;
    gait.Crouch = 0.06f;
    // The positive sign puts the hips lowest in the middle of a contact and highest in the air,
    // from 0.11 to 0.01 below their rest point. The walk's negative bounce does the reverse.
    gait.Bounce = 0.05f;
    gait.Lean = 16;
    gait.Twist = 12;
    gait.CounterTwist = 26;
    gait.ArmSwing = 55;
    gait.Elbow = 85;
    gait.ElbowSwing = 20;
    gait.ArmOut = 16;
    return gait;
}

void BuildBlinking(AnimationClip& clip) {
    for (const Bone lid : {Bone::LeftLid, Bone::RightLid}) {
        AnimationClip::Moves heights;
        AnimationClip::Moves places;
        AnimationClip::Turns turns;
        // The last two blinks make a quick pair. A blink lasts 0.22 seconds, so starts must lie
        // further apart than that to keep the keys in order: the second ends at 4.52, before the
        // third starts at 4.62.
        for (const float start : {1.1f, 4.3f, 4.62f}) {
            // The keys at 0.5 are needed because LidAt lifts the lid only between open and closed;
            // keys at the ends alone would lose the lift. Opening takes twice as long as closing
            // up to that middle pose.
            for (const auto& [after, closed] :
                {std::pair(0.0f, 0.0f), {0.035f, 0.5f}, {0.07f, 1}, {0.1f, 1}, {0.16f, 0.5f}, {0.22f, 0}}) {
                const LidPose pose = LidAt(closed);
                heights.push_back({start + after, pose.Scale});
                places.push_back({start + after, pose.Place});
                turns.push_back({start + after, pose.Turn});
            }
        }
        clip.Stretch(NameOf(lid), heights);
        clip.Move(NameOf(lid), places);
        clip.Turn(NameOf(lid), turns);
    }
    // The eyes glance to the side now and then. They turn about the middle of the head, since they lie on its
    // round front.
    AnimationClip::Turns gazes;
    AnimationClip::Moves ways;
    for (const auto& [time, aside] :
        {std::pair(0.0f, 0.0f), {2.2f, 0}, {2.28f, 1}, {3.5f, 1}, {3.58f, 0}, {6.2f, 0}}) {
        gazes.push_back({time, FromEuler(0, 1.8f * aside, 0)});
        ways.push_back({time, {0.0075f * aside, 0, 0}});
    }
    clip.Turn(NameOf(Bone::Eyes), gazes);
    clip.Move(NameOf(Bone::Eyes), ways);
    clip.SetLooping(true);
    // The last key is at 6.2 seconds, so the length is set explicitly. The loop joins without a
    // jump, as the eyes look ahead and the lids are open at both ends.
    clip.SetLength(6.4f);
}

void BuildSleepingFace(AnimationClip& clip) {
    for (const Bone lid : {Bone::LeftLid, Bone::RightLid}) {
        const LidPose closed = LidAt(1);
        // One key for each of the three tracks that BuildBlinking also uses for a lid. The bone of
        // the eyes gets none, since nothing of a glance would show.
        clip.Stretch(NameOf(lid), {{0, closed.Scale}});
        clip.Move(NameOf(lid), {{0, closed.Place}});
        clip.Turn(NameOf(lid), {{0, closed.Turn}});
    }
    clip.SetLooping(true);
}

namespace {

// Fills an empty clip according to its name. A name without a case would leave the clip without
// keyframes, and BaseClip would still keep it, so a new name needs a case here.
void Build(PlayerClips which, AnimationClip& clip) {
    using enum PlayerClips;
    const auto stand = [&](float seconds, bool isLooping) {
        Animate(clip, seconds, isLooping, 10, Standing);
    };
    const auto sit = [&](float seconds, bool isLooping) { Animate(clip, seconds, isLooping, 10, Sitting); };
    switch (which) {
    case ADAM_POSE_DEATH_IN:
        return BuildDeath(clip);
    case IDLE:
        return BuildIdle(clip);
    case WALK:
        return Animate(clip, Walking());
    case RUN:
        return Animate(clip, Running());
    case JUMP_IN:
        return BuildJumpIn(clip);
    case JUMP_TOP_LOOP:
        return BuildJumpTop(clip);
    case JUMP_FALL_LOOP:
        return BuildFall(clip);
    case LANDING:
        return BuildLanding(clip);
    case SWIMMING:
        return BuildSwimming(clip);
    case SWIMMING_FLOATING:
        return BuildFloating(clip);
    // Placeholders for clips that gestures, seats and held things replace.
    case SIMPLE_GESTURE:
    case GESTURE_SMOOTH_LOOP_IN:
        return stand(1, false);
    case GESTURE_SIMPLE_LOOP:
    case GESTURE_SMOOTH_LOOP:
        return stand(4, true);
    case INTERACTABLE_ONCE:
        return sit(2, false);
    case INTERACTABLE_LOOP_IN:
    case INTERACTABLE_LOOP_OUT:
        return sit(0.2f, false);
    case INTERACTABLE_LOOP:
    case INTERACTABLE_SIMPLE_LOOP:
        return sit(5, true);
    case HOLDABLE_DEFAULT:
        return Animate(clip, std::vector<PoseKey>{{0, Holding(0)}}, true);
    case HOLDABLE_ONCE:
        // The thing is raised within 0.25 seconds, held at the face until 0.7 and lowered again by
        // 1.
        return Animate(clip, {{0, Holding(0)}, {0.25f, Holding(1)}, {0.7f, Holding(1)}, {1, Holding(0)}});
    case HOLDABLE_SIMPLE_LOOP:
    case HOLDABLE_SMOOTH_LOOP:
        return BuildHoldingUp(clip);
    case HOLDABLE_SMOOTH_LOOP_IN:
        // Ends in Holding(1), the pose in which the loop of BuildHoldingUp starts; the clip for
        // the way out starts from it too.
        return Animate(clip, {{0, Holding(0)}, {0.3f, Holding(1)}});
    case HOLDABLE_SMOOTH_LOOP_OUT:
        return Animate(clip, {{0, Holding(1)}, {0.3f, Holding(0)}});
    }
}

struct BaseClips {
    std::map<PlayerClips, Ref<AnimationClip>> ByName;
};

}

AnimationClip& BaseClip(PlayerClips which) {
    // Looking up a new name adds an empty entry, which the test below then finds. The reference
    // stays valid, since a std::map doesn't move its entries when others are added.
    Ref<AnimationClip>& clip = Part<BaseClips>().ByName[which];
    if (!clip) {
        clip = Make<AnimationClip>();
        clip->SetName(EnumeratorName(which));
        Build(which, *clip);
    }
    // Every caller gets the same clip, so a change made through this reference shows wherever the
    // clip is used.
    return *clip;
}

}
