#include "animation/BoneConstraint.h"

#include "animation/FigureLoop.h"

namespace Engine {

void BoneConstraint::OnEnabled() {
    Part<FigureLoop>().Add<BoneConstraint>(*this);
}

void BoneConstraint::OnDisabled() {
    Part<FigureLoop>().Remove<BoneConstraint>(*this);
}

bool BoneConstraint::HasEffect() const {
    return _weight > 0 && _target && ConstrainedBone();
}

std::tuple<bool, int, int> BoneConstraint::SortKey() const {
    int depth = 0;
    for (const SceneNode* node = &ConstrainedBone()->Node(); node; node = node->Parent())
        ++depth;
    return {IsLimb(), depth, Id()};
}

}
