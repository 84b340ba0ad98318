#include "animation/FigureLoop.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace Engine {

void FigureLoop::AdvanceSkeletons() {
    // State behaviours and components that receive clip events may disable or destroy any skeleton.
    for (Skeleton* const skeleton : std::get<std::vector<Skeleton*>>(_lists))
        _skeletons.emplace_back(skeleton);
    for (const Ref<Skeleton>& skeleton : _skeletons) {
        if (skeleton->IsOn())
            Log::Guard([&] { skeleton->Advance(Clock::FrameDuration()); }, skeleton.Get());
    }
    _skeletons.clear();
}

void FigureLoop::AdvanceBakedAnimators() {
    for (BakedAnimator* const animator : std::get<std::vector<BakedAnimator*>>(_lists))
        _bakedAnimators.emplace_back(animator);
    for (const Ref<BakedAnimator>& animator : _bakedAnimators) {
        if (animator->IsOn())
            Log::Guard([&] { animator->Advance(Clock::FrameDuration()); }, animator.Get());
    }
    _bakedAnimators.clear();
}

void FigureLoop::ApplyConstraints() {
    _sortedConstraints.clear();
    std::ranges::copy_if(std::get<std::vector<BoneConstraint*>>(_lists),
        std::back_inserter(_sortedConstraints),
        [](const BoneConstraint* constraint) { return constraint->HasEffect(); });
    std::ranges::sort(
        _sortedConstraints, {}, [](const BoneConstraint* constraint) { return constraint->SortKey(); });
    for (BoneConstraint* const constraint : _sortedConstraints)
        Log::Guard([&] { constraint->Apply(); }, constraint);
}

void FigureLoop::AdvanceSprings() {
    for (SpringBones* const springs : std::get<std::vector<SpringBones*>>(_lists))
        Log::Guard([&] { springs->Advance(Clock::FrameDuration()); }, springs);
}

}
