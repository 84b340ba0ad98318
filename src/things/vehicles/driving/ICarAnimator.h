#pragma once

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Animates a car that is driven: its wheels, smoke and skid marks.
class ICarAnimator {
public:
    virtual ~ICarAnimator() = default;

    // Must be called in each frame.
    virtual void UpdateAnimation() = 0;
    virtual void StopAnimation() = 0;
};

}
