#pragma once

#include "animation/BoneConstraint.h"

namespace Engine {

// Turns a bone so that one of its axes points to the target.
class AimConstraint final : public BoneConstraint {
public:
    const Handle<Engine::Transform>& Bone() const { return _bone; }

    void SetBone(Handle<Engine::Transform> bone) { _bone = std::move(bone); }

    // The axis of the bone that points to the target: +z at first.
    const Vector3& Axis() const { return _axis; }

    void SetAxis(const Vector3& axis) { _axis = axis; }

    // An additional rotation about the bone's own axes, in degrees.
    const Vector3& Offset() const { return _offset; }

    void SetOffset(const Vector3& degrees) { _offset = degrees; }

private:
    const Handle<Engine::Transform>& ConstrainedBone() const override { return _bone; }

    bool IsLimb() const override { return false; }

    void Apply() override;

    Handle<Engine::Transform> _bone;
    Vector3 _axis = Engine::Axis::Forward;
    Vector3 _offset{0};
};

}
