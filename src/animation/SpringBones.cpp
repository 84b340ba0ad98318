#include "animation/SpringBones.h"

#include "animation/FigureLoop.h"

#include <numbers>

namespace Engine {

namespace {

// Whoever goes further in a frame has been put there, in units: the springs go along at rest.
constexpr float LongestWay = 2;

// Of a bone at the end of a chain that lies at its parent's own place.
constexpr Vector3 ShortestTip{0, 0.1f, 0};

}

void SpringBones::SetRoot(Handle<Engine::Transform> root) {
    _root = std::move(root);
    _tree.reset();
}

void SpringBones::SetExclusions(std::vector<Handle<Engine::Transform>> bones) {
    _exclusions = std::move(bones);
    _tree.reset();
}

void SpringBones::OnEnabled() {
    _isSwinging = false;
    Part<FigureLoop>().Add(*this);
}

void SpringBones::OnDisabled() {
    Part<FigureLoop>().Remove(*this);
}

void SpringBones::Swing(float seconds) {
    if (!_root)
        return;
    const unsigned tree = _root->Node().TreeVersion();
    if (std::exchange(_tree, tree) != tree)
        FindBones();
    Skeleton& skeleton = Skeleton::Above(*_root);
    bool isSwinging = true;
    for (Spring& spring : _springs) {
        isSwinging = skeleton.Include(*spring.Bone);
        if (!isSwinging)
            break;
        const Vector3 goal = spring.Bone->ToWorld(spring.Tip);
        if (_isSwinging && Distance(goal, spring.Goal) < LongestWay) {
            Move(spring, goal, seconds);
        } else {
            spring.Place = goal;
            spring.Velocity = Vector3(0);
        }
        spring.Goal = goal;
        const Vector3 start = spring.Bone->Position();
        const Vector3 direction = Normalized(spring.Place - start);
        if (direction == Vector3())
            continue;
        // A bone keeps its length.
        spring.Place = start + direction * Distance(goal, start);
        spring.Velocity -= direction * Dot(spring.Velocity, direction);
        spring.Bone->SetRotation(FromTo(goal - start, direction) * spring.Bone->Rotation());
    }
    _isSwinging = isSwinging;
}

void SpringBones::FindBones() {
    _springs.clear();
    _isSwinging = false;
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
    // The last one of a chain ends as far from its start as that is from the one before.
    if (Length(tip) < 0.001f)
        tip = Length(bone.LocalPosition()) < 0.001f ? ShortestTip : bone.LocalPosition();
    _springs.push_back({&bone, tip});
    for (int i = 0; i < node.ChildCount(); ++i)
        AddBone(node.Child(i));
}

// The way of a damped spring whose goal moves evenly during the frame. It is worked out in one go, so that
// the frame's length makes no difference.
void SpringBones::Move(Spring& spring, const Vector3& goal, float seconds) const {
    if (seconds <= 0) {
        spring.Place += goal - spring.Goal;
        return;
    }
    const float speed = 2 * std::numbers::pi_v<float> * _frequency;
    const Vector3 goalVelocity = (goal - spring.Goal) / seconds;
    // Where it would stay in the end, seen from the goal: the air holds it back, and gravity pulls.
    const Vector3 lag = (_gravity - goalVelocity * (2 * _damping * speed)) / (speed * speed);
    const Vector3 offset = spring.Place - spring.Goal - lag;
    const Vector3 velocity = spring.Velocity - goalVelocity;
    const float decay = std::exp(-_damping * speed * seconds);
    const float swing = speed * std::sqrt(std::max(1 - _damping * _damping, 1e-6f));
    const float cosine = std::cos(swing * seconds);
    const float sine = std::sin(swing * seconds) / swing;
    const Vector3 push = velocity + offset * (_damping * speed);
    spring.Place = goal + lag + (offset * cosine + push * sine) * decay;
    spring.Velocity = goalVelocity + (push * cosine - offset * (swing * swing * sine)) * decay -
                      (offset * cosine + push * sine) * (decay * _damping * speed);
}

}
