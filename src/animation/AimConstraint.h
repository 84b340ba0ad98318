#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

// Turns a bone so that one of its axes points to a target.
class AimConstraint final : public Component {
public:
    const Handle<Engine::Transform>& Bone() const { return _bone; }

    void SetBone(Handle<Engine::Transform> bone) { _bone = std::move(bone); }

    const Handle<Engine::Transform>& Target() const { return _target; }

    void SetTarget(Handle<Engine::Transform> target) { _target = std::move(target); }

    // The axis of the bone that points to the target: +z at first.
    const Vector3& Axis() const { return _axis; }

    void SetAxis(const Vector3& axis) { _axis = axis; }

    // How the bone is turned away from the target, in degrees about its own axes.
    const Vector3& Offset() const { return _offset; }

    void SetOffset(const Vector3& degrees) { _offset = degrees; }

    // From 0, which changes nothing, to 1.
    float Weight() const { return _weight; }

    void SetWeight(float weight) { _weight = Clamp01(weight); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Handle<Engine::Transform> _bone;
    Handle<Engine::Transform> _target;
    Vector3 _axis = Engine::Axis::Forward;
    Vector3 _offset{0};
    float _weight = 1;
};

}
