#pragma once

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Shows how a car drives: its wheels, smoke and skid marks.
class ICarAnimator {
public:
    virtual ~ICarAnimator() = default;

    // To be called in each frame.
    virtual void UpdateAnimation() = 0;
    virtual void StopAnimation() = 0;
};

}
