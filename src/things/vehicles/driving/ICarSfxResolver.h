#pragma once

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Lets one hear how a car drives: its engine and tyres.
class ICarSfxResolver {
public:
    virtual ~ICarSfxResolver() = default;

    virtual void StartSfx() = 0;
    virtual void UpdateSfx() = 0;
    virtual void StopSfx() = 0;
};

}
