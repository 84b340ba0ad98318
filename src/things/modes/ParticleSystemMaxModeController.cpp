#include "things/modes/ParticleSystemMaxModeController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

Engine::Task<> ParticleSystemMaxModeController::OnStateChanged(int state) {
    if (!_particleSystem)
        return Engine::CompletedTask();
    _particleSystem->_settings.MaximumCount = state;
    // Surplus particles are removed at once.
    std::vector<Engine::Particle> particles = _particleSystem->Particles();
    const auto count = static_cast<std::size_t>(std::clamp(state, 0, _maxState));
    if (particles.size() > count)
        particles.resize(count);
    _particleSystem->SetParticles(std::move(particles));
    return Engine::CompletedTask();
}

}
