#pragma once

#include "animation/BakedAnimator.h"
#include "animation/BoneConstraint.h"
#include "animation/Skeleton.h"
#include "animation/SpringBones.h"

#include <tuple>
#include <vector>

namespace Engine {

// Updates all figures in each frame: first skeletons with their animators and baked figures, then
// constraints, then springs. Only for this folder.
class FigureLoop {
public:
    template <class T>
    void Add(T& part) {
        std::get<std::vector<T*>>(_lists).push_back(&part);
    }

    template <class T>
    void Remove(T& part) {
        std::erase(std::get<std::vector<T*>>(_lists), &part);
    }

private:
    void AdvanceSkeletons();
    void AdvanceBakedAnimators();
    void ApplyConstraints();
    void AdvanceSprings();

    std::tuple<std::vector<Skeleton*>, std::vector<BoneConstraint*>, std::vector<SpringBones*>,
        std::vector<BakedAnimator*>>
        _lists;
    // The figures and constraints of the present frame. The vectors are kept to avoid allocations.
    std::vector<Ref<Skeleton>> _skeletons;
    std::vector<Ref<BakedAnimator>> _bakedAnimators;
    std::vector<BoneConstraint*> _sortedConstraints;
    const PhaseWork _moving{Phase::Animators, [this] {
                                AdvanceSkeletons();
                                AdvanceBakedAnimators();
                            }};
    const PhaseWork _bending{Phase::Constraints, [this] { ApplyConstraints(); }};
    const PhaseWork _swinging{Phase::Springs, [this] { AdvanceSprings(); }};
};

}
