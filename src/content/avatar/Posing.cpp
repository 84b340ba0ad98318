/*
 * Turns poses given in degrees into bone rotations, and key poses into animation curves. The
 * setters of a Pose write into arrays indexed by bone number, so a later call for the same bone
 * replaces the earlier one. PlaceFoot also reads the hips' offset and rotation, so it must come
 * after them. The Animate that samples a function gathers key poses and hands them to the other
 * one, which builds the curves bone by bone.
 */
#include "content/avatar/Posing.h"

namespace Content::Avatar {

using namespace Engine;

namespace {

// Finds the right bone by a fixed distance in the enum. So arm bones must share one left-to-right
// gap, leg bones another, and the arms must come before LeftThigh.
Bone On(Side side, Bone left) {
    constexpr int ArmGap = static_cast<int>(Bone::RightShoulder) - static_cast<int>(Bone::LeftShoulder);
    constexpr int LegGap = static_cast<int>(Bone::RightThigh) - static_cast<int>(Bone::LeftThigh);
    if (side == Side::Left)
        return left;
    return static_cast<Bone>(static_cast<int>(left) + (left < Bone::LeftThigh ? ArmGap : LegGap));
}

// Returns no keys if every pose has exactly the rest value, and the first key alone if the value
// never changes.
template <class Key, class T, class F>
std::vector<Key> KeysOf(const std::vector<PoseKey>& poses, const T& atEase, const F& valueOf) {
    std::vector<Key> keys;
    bool isAtEase = true;
    bool isSame = true;
    for (const PoseKey& pose : poses) {
        keys.push_back({pose.Seconds, valueOf(pose.Held)});
        isAtEase = isAtEase && keys.back().Value == atEase;
        isSame = isSame && keys.back().Value == keys.front().Value;
    }
    if (isAtEase)
        return {};
    if (isSame)
        keys.resize(1);
    return keys;
}

}

Pose::Pose() {
    _turns.fill(Quaternion(1, 0, 0, 0));
    _stretches.fill(Vector3(1));
}

Pose& Pose::Turn(Bone bone, float x, float y, float z) {
    _turns[Number(bone)] = FromEuler(x, y, z);
    return *this;
}

Pose& Pose::Move(Bone bone, const Vector3& by) {
    _moves[Number(bone)] = by;
    return *this;
}

Pose& Pose::Stretch(Bone bone, const Vector3& by) {
    _stretches[Number(bone)] = by;
    return *this;
}

Pose& Pose::Arm(Side side, float forward, float out, float elbow, float inwards) {
    const float sign = SignOf(side);
    // The rightmost rotation acts first: the arm twists about its own length, then moves out, then
    // swings forward. With `out` at 30, the left arm turns by -30 and the right by 30.
    _turns[Number(On(side, Bone::LeftArm))] = AngleAxis(-forward, Axis::Right) *
                                              AngleAxis(out * sign, Axis::Forward) *
                                              AngleAxis(-inwards * sign, Axis::Up);
    return Turn(On(side, Bone::LeftForearm), -elbow);
}

Pose& Pose::Hand(Side side, float bend, float fingers) {
    const float sign = SignOf(side);
    Turn(On(side, Bone::LeftHand), 0, 0, -bend * sign);
    return Turn(On(side, Bone::LeftFingers), 0, 0, -fingers * sign);
}

Pose& Pose::Leg(Side side, float forward, float out, float knee) {
    const float sign = SignOf(side);
    _turns[Number(On(side, Bone::LeftThigh))] =
        AngleAxis(-forward, Axis::Right) * AngleAxis(out * sign, Axis::Forward);
    // Positive, unlike the elbow's angle, because a knee folds backwards and an elbow forwards.
    return Turn(On(side, Bone::LeftShin), knee);
}

Pose& Pose::PlaceFoot(Side side, const Footing& footing) {
    const Bone thigh = On(side, Bone::LeftThigh);
    const Bone shin = On(side, Bone::LeftShin);
    const Bone foot = On(side, Bone::LeftFoot);
    const Bone toes = On(side, Bone::LeftToes);
    const float sign = SignOf(side);

    // Position of the ankle: the foot rolls over its toes or its heel.
    const Vector3 toHips = RestPointOf(Bone::Hips);
    const Vector3 ankleAtEase = toHips + RestPointOf(thigh) + RestPointOf(shin) + RestPointOf(foot);
    const Quaternion heading = AngleAxis(footing.Outwards * sign, Axis::Up);
    const Quaternion footTurn = heading * AngleAxis(footing.Heel, Axis::Right);
    const float height = ankleAtEase.y;
    const Vector3 toePoint(0, -height, RestPointOf(toes).z);
    const Vector3 heelPoint(0, -height, -0.05f);
    const Vector3 pivot = footing.Heel > 0 ? toePoint : heelPoint;
    // Keeps the pivot where it is with a flat foot while the ankle moves around it. With Heel at 0
    // both turns are equal and the pivot cancels out.
    const Vector3 ankle = ankleAtEase + footing.Place + heading * pivot - footTurn * pivot;

    // Two-bone inverse kinematics: thigh and shin are two sides of a triangle from the hip to the ankle.
    const Vector3 hip = toHips + _moves[Number(Bone::Hips)] + _turns[Number(Bone::Hips)] * RestPointOf(thigh);
    const float upper = Length(RestPointOf(shin));
    const float lower = Length(RestPointOf(foot));
    const Vector3 way = ankle - hip;
    // The lower limit avoids dividing by almost nothing below, and the upper one keeps the knee
    // slightly bent. For a place out of reach, the leg points there but ends short of it.
    const float reach = std::clamp(Length(way), 0.1f, (upper + lower) * 0.999f);
    // Law of cosines: sides 3 and 4 with 5 opposite give 90 degrees. The clamp keeps rounding
    // errors out of acos.
    const auto angleBetween = [](float a, float b, float opposite) {
        return std::acos(std::clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1.0f, 1.0f)) *
               RadiansToDegrees;
    };
    const Vector3 knee =
        AngleAxis((footing.Outwards * 0.6f + footing.KneeOut) * sign, Axis::Up) * Axis::Forward;
    // Rotated so that -y points to the ankle and +z to the side of the knee.
    const Quaternion line = LookRotation(ProjectOnPlane(knee, way), -way);
    const Quaternion thighTurn = line * AngleAxis(-angleBetween(upper, reach, lower), Axis::Right);
    // A straight leg has 180 degrees inside the knee, so 150 inside means a bend of 30.
    const Quaternion shinTurn = AngleAxis(180 - angleBetween(upper, lower, reach), Axis::Right);
    // Rotations are stored relative to the parent bone, so the parent's rotation is taken out here
    // and for the foot.
    _turns[Number(thigh)] = Inverse(_turns[Number(Bone::Hips)]) * thighTurn;
    _turns[Number(shin)] = shinTurn;
    _turns[Number(foot)] = Inverse(thighTurn * shinTurn) * footTurn;
    // The toes stay flat on the ground while the heel is raised.
    return Turn(toes, std::min(-footing.Heel, 0.0f) * 0.9f);
}

void Animate(AnimationClip& clip, const std::vector<PoseKey>& keys, bool isLooping) {
    for (std::size_t i = 0; i < BoneCount; ++i) {
        const auto bone = static_cast<Bone>(i);
        const std::string_view name = NameOf(bone);
        auto turns = KeysOf<KeyCurve<Quaternion>::Key>(
            keys, Quaternion(1, 0, 0, 0), [bone](const Pose& pose) { return pose.TurnOf(bone); });
        if (!turns.empty())
            clip.Turn(name, std::move(turns));
        auto moves = KeysOf<KeyCurve<Vector3>::Key>(
            keys, Vector3(0), [bone](const Pose& pose) { return pose.MoveOf(bone); });
        if (!moves.empty())
            clip.Move(name, std::move(moves));
        auto stretches = KeysOf<KeyCurve<Vector3>::Key>(
            keys, Vector3(1), [bone](const Pose& pose) { return pose.StretchOf(bone); });
        if (!stretches.empty())
            clip.Stretch(name, std::move(stretches));
    }
    clip.SetLooping(isLooping);
    // The last key sets the length, so there must be at least one key, and they must be in order
    // of time.
    clip.SetLength(std::max(keys.back().Seconds, 0.01f));
}

void Animate(AnimationClip& clip, float seconds, bool isLooping, int keys,
    const std::function<Pose(float time)>& poseAt) {
    std::vector<PoseKey> poses;
    // Takes one more pose than `keys`, which must be at least 1: 4 keys over 2 seconds give poses
    // at 0, 0.5, 1, 1.5 and 2.
    for (int i = 0; i <= keys; ++i) {
        const float time = static_cast<float>(i) / static_cast<float>(keys);
        // A loop ends on the pose it starts with, so that it repeats without a jump.
        poses.push_back({time * seconds, poseAt(isLooping && i == keys ? 0 : time)});
    }
    Animate(clip, poses, isLooping);
}

}
