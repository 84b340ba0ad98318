#include "content/avatar/Gait.h"

#include "sculpting/Fields.h"

namespace Content::Avatar {

using namespace Engine;
using Sculpting::SmoothStep;

namespace {

constexpr int KeyCount = 24;

// The middle of each foot's contact with the ground, as a share of the clip. It is the same in all gaits, so
// that they can be blended.
constexpr float LeftStep = 0;
constexpr float RightStep = 0.5f;

float Wave(float turns) {
    return std::cos(turns * 2 * std::numbers::pi_v<float>);
}

// The pose of a foot at a time counted from the middle of its contact with the ground.
Pose::Footing FootAt(const Gait& gait, float time) {
    // The phase of the foot: 0 when it touches the ground, 1 when it does so again.
    const float place = time + gait.Contact / 2 - std::floor(time + gait.Contact / 2);
    const float stride = gait.Speed / FigureScale * gait.Length;
    const float reach = stride * gait.Contact / 2;
    Pose::Footing foot{.Outwards = gait.Outwards};
    if (place <= gait.Contact) {
        const float share = place / gait.Contact;
        foot.Place.z = Lerp(reach, -reach, share);
        foot.Heel = gait.Kick * 0.6f * SmoothStep(0.55f, 1.15f, share) - 16 * SmoothStep(0.16f, 0, share);
        return foot;
    }
    // The foot in the air follows a cubic curve that leaves and meets the ground at the ground's own speed.
    const float share = (place - gait.Contact) / (1 - gait.Contact);
    const float rest = 1 - share;
    const float slope = -stride * (1 - gait.Contact);
    foot.Place.z = -reach * rest * rest * (1 + 2 * share) + reach * share * share * (3 - 2 * share) +
                   slope * (share * rest * rest - share * share * rest);
    foot.Place.y = gait.Lift * 4 * share * rest * (1 + 0.6f * (rest - share));
    const float heel = gait.Kick * 0.6f * SmoothStep(0.55f, 1.15f, 1);
    foot.Heel = Lerp(heel, -16, SmoothStep(0.25f, 1, share)) +
                (gait.Kick - heel) * 2.2f * SmoothStep(0, 0.3f, share) * SmoothStep(0.75f, 0.25f, share);
    return foot;
}

Pose PoseAt(const Gait& gait, float time) {
    Pose pose;
    // 1 in the middle of the left foot's contact, -1 in the middle of the right foot's.
    const float side = Wave(time - LeftStep);
    // 1 when the left leg is furthest forward, -1 when the right leg is.
    const float ahead = Wave(time - LeftStep + 0.25f);
    const float up = -Wave(2 * (time - LeftStep));
    pose.Move(Bone::Hips, {-gait.Sway * side, gait.Bounce * up - gait.Crouch, 0});
    pose.Turn(Bone::Hips, gait.Lean * 0.4f, gait.Twist * ahead, gait.Roll * side);
    pose.Turn(Bone::Spine, gait.Lean * 0.3f, -gait.CounterTwist * 0.5f * ahead, -gait.Roll * 0.6f * side);
    pose.Turn(Bone::Chest, gait.Lean * 0.3f, -gait.CounterTwist * 0.5f * ahead, -gait.Roll * 0.6f * side);
    // The head keeps looking ahead, with a short lag.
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
        pose.PlaceFoot(arm, placed);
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
