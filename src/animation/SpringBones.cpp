#include "animation/SpringBones.h"

#include "animation/FigureLoop.h"

#include <numbers>

namespace Engine {

namespace {

// In units. A bone that moves further in a frame was teleported; its spring starts anew at rest.
constexpr float TeleportDistance = 2;

// The tip of a last bone that is at the same place as its parent.
constexpr Vector3 DefaultTip{0, 0.1f, 0};

}

void SpringBones::SetRoot(Handle<Engine::Transform> root) {
    _root = std::move(root);
    _treeVersion.reset();
}

void SpringBones::SetExclusions(std::vector<Handle<Engine::Transform>> bones) {
    _exclusions = std::move(bones);
    _treeVersion.reset();
}

void SpringBones::OnEnabled() {
    _hasPositions = false;
    Part<FigureLoop>().Add(*this);
}

void SpringBones::OnDisabled() {
    Part<FigureLoop>().Remove(*this);
}

void SpringBones::Advance(float seconds) {
    if (!_root)
        return;
    const unsigned tree = _root->Node().TreeVersion();
    if (std::exchange(_treeVersion, tree) != tree)
        FindBones();
    Skeleton& skeleton = Skeleton::GetOrAddAbove(*_root);
    bool isPosed = true;
    for (Spring& spring : _springs) {
        isPosed = skeleton.Include(*spring.Bone);
        if (!isPosed)
            break;
        const Vector3 goal = spring.Bone->ToWorld(spring.Tip);
        if (_hasPositions && Distance(goal, spring.Goal) < TeleportDistance) {
            MoveSpring(spring, goal, seconds);
        } else {
            spring.Position = goal;
            spring.Velocity = Vector3(0);
        }
        spring.Goal = goal;
        const Vector3 start = spring.Bone->Position();
        const Vector3 direction = Normalized(spring.Position - start);
        if (direction == Vector3())
            continue;
        // Bones keep their length.
        spring.Position = start + direction * Distance(goal, start);
        spring.Velocity -= direction * Dot(spring.Velocity, direction);
        spring.Bone->SetRotation(FromTo(goal - start, direction) * spring.Bone->Rotation());
    }
    _hasPositions = isPosed;
}

void SpringBones::FindBones() {
    _springs.clear();
    _hasPositions = false;
    AddBone(_root->Node());
}

void SpringBones::AddBone(const SceneNode& node) {
    if (std::ranges::find(_exclusions, &node.Transform(), &Handle<Engine::Transform>::Get) !=
        _exclusions.end())
        return;
    Engine::Transform& bone = node.Transform();
    Vector3 tip(0);
    for (int i = 0; i < node.ChildCount(); ++i)
        tip += node.Child(i).Transform().LocalPosition() / static_cast<float>(node.ChildCount());
    // The last bone of a chain gets the same length as the one before it.
    if (Length(tip) < 0.001f)
        tip = Length(bone.LocalPosition()) < 0.001f ? DefaultTip : bone.LocalPosition();
    _springs.push_back({&bone, tip});
    for (int i = 0; i < node.ChildCount(); ++i)
        AddBone(node.Child(i));
}

// The exact solution of a damped spring whose goal moves evenly during the frame. It does not depend on the
// frame's length.
void SpringBones::MoveSpring(Spring& spring, const Vector3& goal, float seconds) const {
    if (seconds <= 0) {
        spring.Position += goal - spring.Goal;
        return;
    }
    const float naturalFrequency = 2 * std::numbers::pi_v<float> * _frequency;
    const Vector3 goalVelocity = (goal - spring.Goal) / seconds;
    // The final offset from the goal, caused by drag and gravity.
    const Vector3 lag =
        (_gravity - goalVelocity * (2 * _damping * naturalFrequency)) / (naturalFrequency * naturalFrequency);
    const Vector3 offset = spring.Position - spring.Goal - lag;
    const Vector3 velocity = spring.Velocity - goalVelocity;
    const float decay = std::exp(-_damping * naturalFrequency * seconds);
    const float angularFrequency = naturalFrequency * std::sqrt(std::max(1 - _damping * _damping, 1e-6f));
    const float cosine = std::cos(angularFrequency * seconds);
    const float sine = std::sin(angularFrequency * seconds) / angularFrequency;
    const Vector3 push = velocity + offset * (_damping * naturalFrequency);
    spring.Position = goal + lag + (offset * cosine + push * sine) * decay;
    spring.Velocity = goalVelocity +
                      (push * cosine - offset * (angularFrequency * angularFrequency * sine)) * decay -
                      (offset * cosine + push * sine) * (decay * _damping * naturalFrequency);
}

}
