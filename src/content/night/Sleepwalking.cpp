#include "content/night/Sleepwalking.h"

#include "activities/shooter/enemies/ShaderMeshAnimatorController.h"
#include "content/avatar/Motions.h"
#include "sculpting/Fields.h"

namespace Content::Night {

using namespace Engine;
using namespace Content::Avatar;
using Quenlow::Zimbary::Gameplay::Shooter::Enemy::ZombieAnimations;
using Sculpting::SmoothStep;

namespace {

constexpr std::array Sides{Side::Left, Side::Right};

// Stretches out both arms, with the pillow hanging from the right hand.
Pose& HoldOut(Pose& pose, float height, float sway) {
    for (const Side side : Sides)
        pose.Arm(side, height + sway * SignOf(side), 5, 8, 84).Hand(side, side == Side::Right ? 58 : 14, 18);
    return pose;
}

// Replaces the gait's curves for the arms by outstretched arms.
void HoldOut(AnimationClip& clip, float height) {
    Pose pose;
    HoldOut(pose, height, 0);
    for (const Bone bone : {Bone::LeftArm, Bone::LeftForearm, Bone::LeftHand, Bone::LeftFingers,
             Bone::RightArm, Bone::RightForearm, Bone::RightHand, Bone::RightFingers})
        clip.Turn(NameOf(bone), {{0, pose.TurnOf(bone)}});
}

void BuildWalk(AnimationClip& clip) {
    Gait gait;
    gait.Speed = WalkingSpeed;
    gait.Length = 1.3f;
    gait.Contact = 0.5f;
    gait.Lift = 0.04f;
    gait.Kick = 14;
    gait.Crouch = 0.02f;
    gait.Sway = 0.05f;
    gait.Roll = 7;
    gait.Twist = 10;
    gait.Lean = -2;
    Animate(clip, gait);
    HoldOut(clip, 80);
}

void BuildRun(AnimationClip& clip) {
    Gait gait;
    gait.Speed = RunningSpeed;
    gait.Length = 0.56f;
    gait.Contact = 0.36f;
    gait.Lift = 0.16f;
    gait.Sway = 0.035f;
    gait.Roll = 8;
    gait.Lean = 14;
    Animate(clip, gait);
    HoldOut(clip, 92);
}

// Swings the pillow from behind the head down to the ground. The clip lasts until the next attack.
void BuildAttack(AnimationClip& clip) {
    const auto poseAt = [](float arm, float lean, float elbow) {
        Pose pose = Standing(0);
        HoldOut(pose, 70, 0);
        pose.Turn(Bone::Spine, lean, -0.5f * lean).Turn(Bone::Chest, lean, -0.5f * lean);
        pose.Arm(Side::Right, arm, 12, elbow, 40).Hand(Side::Right, 0, 70);
        return pose;
    };
    constexpr float Blow = 0.46f;
    Animate(clip, {{0, poseAt(80, 0, 10)}, {0.3f, poseAt(196, -14, 40)}, {Blow, poseAt(70, 20, 6)},
                      {0.6f, poseAt(40, 24, 10)}, {1, poseAt(80, 0, 10)}, {1.5f, poseAt(84, -4, 12)}});
    clip.AddEvent(Blow, "EnemyAttackedTrigger");
}

void BuildHit(AnimationClip& clip) {
    const auto poseAt = [](float back) {
        Pose pose = Standing(0);
        HoldOut(pose, 80 + 30 * back, 20 * back);
        pose.Turn(Bone::Hips, -8 * back).Turn(Bone::Chest, -14 * back, 12 * back);
        pose.Turn(Bone::Head, -16 * back, 0, 10 * back);
        return pose;
    };
    Animate(clip, {{0, poseAt(0)}, {0.12f, poseAt(1)}, {0.3f, poseAt(-0.3f)}, {0.45f, poseAt(0)}});
}

// Yawns and stretches, sinks down, and falls asleep on the back with the pillow at the side.
void BuildDying(AnimationClip& clip) {
    Pose yawn = Standing(0);
    yawn.Turn(Bone::Spine, -8).Turn(Bone::Chest, -10).Turn(Bone::Neck, -8).Turn(Bone::Head, -14);
    yawn.Stretch(Bone::Mouth, {0.8f, 3.2f, 1});
    for (const Side side : Sides)
        yawn.Arm(side, 158, 34, 52, 20).Hand(side, -8, 40);

    Pose sinking;
    sinking.Move(Bone::Hips, {0, -0.62f, -0.1f}).Turn(Bone::Hips, -22).Turn(Bone::Chest, 14);
    sinking.Turn(Bone::Head, 18, 0, 8);
    for (const Side side : Sides) {
        sinking.Arm(side, 20, 22, 30, 20);
        sinking.Leg(side, 84, 8, 128);
    }

    const auto lying = [](float breath) {
        Pose pose;
        pose.Move(Bone::Hips, {0, -0.87f, -0.34f}).Turn(Bone::Hips, -88, 4, 0);
        pose.Stretch(Bone::Chest, Vector3(1 + 0.03f * breath, 1, 1 + 0.08f * breath));
        pose.Turn(Bone::Neck, 8, 0, 3).Turn(Bone::Head, 6, 16, 4);
        pose.Arm(Side::Left, 36, 20, 92, 50).Arm(Side::Right, 8, 52, 30, 20);
        pose.Leg(Side::Left, 34, 10, 52).Leg(Side::Right, 5, 12, 10);
        return pose;
    };
    Animate(clip, {{0, Standing(0)}, {0.5f, yawn}, {1.2f, yawn}, {1.7f, sinking}, {2.2f, lying(0)},
                      {3.2f, lying(1)}, {4.2f, lying(0)}, {5.2f, lying(1)}, {6.2f, lying(0)}});
}

}

std::vector<Ref<AnimationClip>> SleepwalkingClips() {
    // The clips below are in the order of ZombieAnimations.
    static_assert(
        static_cast<int>(ZombieAnimations::Attack) == 0 && static_cast<int>(ZombieAnimations::Walk) == 4);
    std::vector<Ref<AnimationClip>> clips;
    for (const auto& [name, build] : {std::pair<const char*, void (*)(AnimationClip&)>("Attack", BuildAttack),
             {"Dying", BuildDying}, {"Hit", BuildHit}, {"Run", BuildRun}, {"Walk", BuildWalk}}) {
        const auto clip = Make<AnimationClip>();
        clip->SetName(name);
        // The eyes are closed in all clips.
        BuildSleepingFace(*clip);
        build(*clip);
        clips.push_back(clip);
    }
    return clips;
}

}
