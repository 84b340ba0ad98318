#pragma once

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Plays the sounds of a car that is driven: its engine and tyres.
class ICarSfxResolver {
public:
    virtual ~ICarSfxResolver() = default;

    virtual void StartSfx() = 0;
    virtual void UpdateSfx() = 0;
    virtual void StopSfx() = 0;
};

}
