#pragma once

#include "animation/BakedAnimator.h"
#include "animation/BoneConstraint.h"
#include "animation/Skeleton.h"
#include "animation/SpringBones.h"

#include <tuple>
#include <vector>

namespace Engine {

// Moves all figures in each frame: skeletons with their animators and baked ones, then constraints, then
// springs. Part of the frame loop; the game has no use for it.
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
    void MoveFigures();
    void MoveBakedFigures();
    void BendFigures();
    void SwingFigures();

    std::tuple<std::vector<Skeleton*>, std::vector<BoneConstraint*>, std::vector<SpringBones*>,
        std::vector<BakedAnimator*>>
        _lists;
    // Those of this frame, in arrays that are kept so that no frame needs memory.
    std::vector<Ref<Skeleton>> _moved;
    std::vector<Ref<BakedAnimator>> _movedBaked;
    std::vector<BoneConstraint*> _bent;
    const PhaseWork _moving{Phase::Animators, [this] {
                                MoveFigures();
                                MoveBakedFigures();
                            }};
    const PhaseWork _bending{Phase::Constraints, [this] { BendFigures(); }};
    const PhaseWork _swinging{Phase::Springs, [this] { SwingFigures(); }};
};

}
