#include "content/avatar/Gait.h"

#include "content/avatar/sculpting/Fields.h"

namespace Content::Avatar {

using namespace Engine;
using Sculpting::Step;

namespace {

constexpr int KeyCount = 24;

// Where the middles of the steps are in the clip. All gaits have them in the same places, so that they can go
// over into each other.
constexpr float LeftStep = 0;
constexpr float RightStep = 0.5f;

float Wave(float turns) {
    return std::cos(turns * 2 * std::numbers::pi_v<float>);
}

// One foot at a moment, told from the middle of its step.
Pose::Footing FootAt(const Gait& gait, float time) {
    // From 0, where it touches the ground, to 1, where it does so again.
    const float place = time + gait.Contact / 2 - std::floor(time + gait.Contact / 2);
    const float stride = gait.Speed / FigureScale * gait.Length;
    const float reach = stride * gait.Contact / 2;
    Pose::Footing foot{.Outwards = gait.Outwards};
    if (place <= gait.Contact) {
        const float share = place / gait.Contact;
        foot.Place.z = Lerp(reach, -reach, share);
        foot.Heel = gait.Kick * 0.6f * Step(0.55f, 1.15f, share) - 16 * Step(0.16f, 0, share);
        return foot;
    }
    // It goes on as fast as the ground does, turns round, and comes back so.
    const float share = (place - gait.Contact) / (1 - gait.Contact);
    const float rest = 1 - share;
    const float slope = -stride * (1 - gait.Contact);
    foot.Place.z = -reach * rest * rest * (1 + 2 * share) + reach * share * share * (3 - 2 * share) +
                   slope * (share * rest * rest - share * share * rest);
    foot.Place.y = gait.Lift * 4 * share * rest * (1 + 0.6f * (rest - share));
    const float heel = gait.Kick * 0.6f * Step(0.55f, 1.15f, 1);
    foot.Heel = Lerp(heel, -16, Step(0.25f, 1, share)) +
                (gait.Kick - heel) * 2.2f * Step(0, 0.3f, share) * Step(0.75f, 0.25f, share);
    return foot;
}

Pose PoseAt(const Gait& gait, float time) {
    Pose pose;
    // 1 in the middle of the left step, -1 in the middle of the right one.
    const float side = Wave(time - LeftStep);
    // 1 when the left leg is furthest forward, -1 when the right one is.
    const float ahead = Wave(time - LeftStep + 0.25f);
    const float up = -Wave(2 * (time - LeftStep));
    pose.Move(Bone::Hips, {-gait.Sway * side, gait.Bounce * up - gait.Crouch, 0});
    pose.Turn(Bone::Hips, gait.Lean * 0.4f, gait.Twist * ahead, gait.Roll * side);
    pose.Turn(Bone::Spine, gait.Lean * 0.3f, -gait.CounterTwist * 0.5f * ahead, -gait.Roll * 0.6f * side);
    pose.Turn(Bone::Chest, gait.Lean * 0.3f, -gait.CounterTwist * 0.5f * ahead, -gait.Roll * 0.6f * side);
    // The head keeps its direction, a little late.
    const float late = Wave(time - LeftStep + 0.2f);
    pose.Turn(Bone::Neck, -gait.Lean * 0.5f, (gait.CounterTwist - gait.Twist) * 0.5f * late, 0);
    pose.Turn(Bone::Head, -gait.Lean * 0.4f - 1.5f * Wave(2 * (time - LeftStep) - 0.1f),
        (gait.CounterTwist - gait.Twist) * 0.5f * late, gait.Roll * 0.2f * side);
    for (const Side arm : {Side::Left, Side::Right}) {
        const float swing = SignOf(arm) * Wave(time - LeftStep + 0.23f);
        const float follow = SignOf(arm) * Wave(time - LeftStep + 0.17f);
        pose.Arm(arm, gait.ArmForward + gait.ArmSwing * swing, gait.ArmOut,
            gait.Elbow + gait.ElbowSwing * follow, 8 + 8 * follow);
        pose.Hand(arm, 5 - 6 * follow, 25);
        const Pose::Footing foot = FootAt(gait, time - (arm == Side::Left ? LeftStep : RightStep));
        Pose::Footing placed = foot;
        placed.Place.x = SignOf(arm) * gait.Width;
        pose.Stand(arm, placed);
    }
    return pose;
}

}

void Animate(AnimationClip& clip, const Gait& gait) {
    Animate(clip, gait.Length, true, KeyCount, [&gait](float time) { return PoseAt(gait, time); });
    clip.SetContact(gait.Contact);
    const auto touchOf = [&gait](float middle) {
        const float touch = middle - gait.Contact / 2;
        return (touch - std::floor(touch)) * gait.Length;
    };
    clip.AddEvent(touchOf(LeftStep), "OnLeftStep");
    clip.AddEvent(touchOf(RightStep), "OnRightStep");
}

}
