#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "things/modes/AModeController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Uses the mode as the largest number of particles, for example to show more or less smoke.
class ParticleSystemMaxModeController final : public AModeController {
public:
    // May be none.
    Engine::Handle<Engine::ParticleSystem> _particleSystem;
    // The largest mode.
    int _maxState = 0;

protected:
    Engine::Task<> OnStateChanged(int state) override;
};

}
