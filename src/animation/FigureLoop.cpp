#include "animation/FigureLoop.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace Engine {

void FigureLoop::MoveFigures() {
    // State behaviours, and components that get clip events, may switch off or destroy any of them.
    for (Skeleton* const skeleton : std::get<std::vector<Skeleton*>>(_lists))
        _moved.emplace_back(skeleton);
    for (const Ref<Skeleton>& skeleton : _moved) {
        if (skeleton->IsOn())
            Log::Guard([&] { skeleton->Advance(Clock::FrameDuration()); }, skeleton.Get());
    }
    _moved.clear();
}

void FigureLoop::MoveBakedFigures() {
    for (BakedAnimator* const animator : std::get<std::vector<BakedAnimator*>>(_lists))
        _movedBaked.emplace_back(animator);
    for (const Ref<BakedAnimator>& animator : _movedBaked) {
        if (animator->IsOn())
            Log::Guard([&] { animator->Advance(Clock::FrameDuration()); }, animator.Get());
    }
    _movedBaked.clear();
}

void FigureLoop::BendFigures() {
    _bent.clear();
    std::ranges::copy_if(std::get<std::vector<BoneConstraint*>>(_lists), std::back_inserter(_bent),
        [](const BoneConstraint* constraint) { return constraint->IsWanted(); });
    std::ranges::sort(_bent, {}, [](const BoneConstraint* constraint) { return constraint->Place(); });
    for (BoneConstraint* const constraint : _bent)
        Log::Guard([&] { constraint->Bend(); }, constraint);
}

void FigureLoop::SwingFigures() {
    for (SpringBones* const springs : std::get<std::vector<SpringBones*>>(_lists))
        Log::Guard([&] { springs->Swing(Clock::FrameDuration()); }, springs);
}

}
