#pragma once

#include "engine/graphics/ParticleSystem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// The effect of an explosion. It starts whenever its object is activated.
class ExplosionParticle final : public Engine::Component {
public:
    Engine::Handle<Engine::ParticleSystem> _sparks;
    Engine::Handle<Engine::ParticleSystem> _flash;
    Engine::Handle<Engine::ParticleSystem> _fire;
    Engine::Handle<Engine::ParticleSystem> _smoke;
    // In seconds.
    int _duration = 1;

    int Duration() const { return _duration; }

    void OnEnabled() override { _isDue = true; }

    // Starts the effect here, as its position is set only after OnEnabled.
    void OnFrame() override {
        if (!std::exchange(_isDue, false))
            return;
        for (const auto& particles : {_flash, _sparks, _fire, _smoke})
            Restart(*particles);
    }

    // Restarts an effect. A pooled one may have been returned before it had finished.
    static void Restart(Engine::ParticleSystem& particles) {
        particles.Stop();
        particles.Clear();
        particles.Play();
    }

private:
    bool _isDue = false;
};

}
