#include "animation/AimConstraint.h"

#include "animation/Skeleton.h"

namespace Engine {

void AimConstraint::Apply() {
    if (!Skeleton::GetOrAddAbove(*_bone).Include(*_bone))
        return;
    const Vector3 direction = Target()->Position() - _bone->Position();
    if (Normalized(direction) == Vector3())
        return;
    // Uses the smallest rotation, so that the clip still determines the roll of the bone.
    const Quaternion posed = _bone->Rotation();
    const Quaternion aimed = FromTo(posed * _axis, direction) * posed * FromEuler(_offset);
    _bone->SetRotation(Slerp(posed, aimed, Weight()));
}

}
