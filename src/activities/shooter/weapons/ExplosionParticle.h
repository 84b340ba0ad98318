#pragma once

#include "engine/graphics/ParticleSystem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// How something bursts. It begins whenever its object is switched on.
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

    // By now it is where it belongs.
    void OnFrame() override {
        if (!std::exchange(_isDue, false))
            return;
        for (const auto& particles : {_flash, _sparks, _fire, _smoke})
            PlayAnew(*particles);
    }

    // A pooled effect may have been put away before its last round was quite over.
    static void PlayAnew(Engine::ParticleSystem& particles) {
        particles.Stop();
        particles.Clear();
        particles.Play();
    }

private:
    bool _isDue = false;
};

}
