#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "things/modes/AModeController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Shows as many particles as the mode says: smoke or fire, from none to a lot.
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
