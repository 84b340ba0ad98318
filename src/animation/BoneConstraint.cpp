#include "animation/BoneConstraint.h"

#include "animation/FigureLoop.h"

namespace Engine {

void BoneConstraint::OnEnabled() {
    Part<FigureLoop>().Add<BoneConstraint>(*this);
}

void BoneConstraint::OnDisabled() {
    Part<FigureLoop>().Remove<BoneConstraint>(*this);
}

bool BoneConstraint::IsWanted() const {
    return _weight > 0 && _target && Bent();
}

std::tuple<bool, int, int> BoneConstraint::Place() const {
    int depth = 0;
    for (const SceneNode* node = &Bent()->Node(); node; node = node->Parent())
        ++depth;
    return {IsLimb(), depth, Id()};
}

}
