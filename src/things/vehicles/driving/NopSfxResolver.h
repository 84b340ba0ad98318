#pragma once

#include "things/vehicles/driving/ICarSfxResolver.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// For a car that makes no sound.
class NopSfxResolver final : public ICarSfxResolver {
public:
    void StartSfx() override {}

    void UpdateSfx() override {}

    void StopSfx() override {}
};

}
