#include "animation/AimConstraint.h"

#include "animation/Skeleton.h"

namespace Engine {

void AimConstraint::Bend() {
    if (!Skeleton::Above(*_bone).Include(*_bone))
        return;
    const Vector3 direction = Target()->Position() - _bone->Position();
    if (Normalized(direction) == Vector3())
        return;
    // The shortest way there, so that the clip decides how the bone is rolled.
    const Quaternion posed = _bone->Rotation();
    const Quaternion aimed = FromTo(posed * _axis, direction) * posed * FromEuler(_offset);
    _bone->SetRotation(Slerp(posed, aimed, Weight()));
}

}
