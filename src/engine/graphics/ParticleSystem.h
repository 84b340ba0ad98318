#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

struct FloatRange {
    float Minimum = 0;
    float Maximum = 0;

    constexpr FloatRange(float value)
        : Minimum(value)
        , Maximum(value) {}

    constexpr FloatRange(float minimum, float maximum)
        : Minimum(minimum)
        , Maximum(maximum) {}
};

// One particle, in the world.
struct Particle {
    Vector3 Position;
    Vector3 Velocity;
    // Seconds that it lives, and those that are left.
    float StartLifetime = 0;
    float RemainingLifetime = 0;
    float Size = 1;
    // Degrees in the picture, and degrees a second.
    float Rotation = 0;
    float Spin = 0;
    Engine::Color Color = Engine::Color::White;
};

// What a particle system gives off, as it is authored.
struct ParticleSettings {
    // Seconds for which it gives off particles once it plays.
    float Duration = 5;
    bool IsLooping = true;
    // Whether it plays whenever its object wakes.
    bool PlaysByItself = true;
    int MaximumCount = 1000;
    // Particles a second, and those at the very start of each round.
    float Rate = 10;
    int Burst = 0;
    FloatRange StartLifetime = 5;
    FloatRange StartSpeed = 5;
    FloatRange StartSize = 1;
    FloatRange StartRotation = 0;
    FloatRange Spin = 0;
    Engine::Color StartColor = Engine::Color::White;
    // Its colour and size when it ends, as factors.
    Engine::Color EndColor = Engine::Color(1, 1, 1, 0);
    float EndSize = 1;
    // Downwards, in units a second squared.
    float Gravity = 0;
    // They fly out within this angle of the object's +z, from a disc of this radius.
    float ConeAngle = 25;
    float ConeRadius = 0;
};

// Gives off many small pictures that face the camera: smoke, sparks, drops. They fly in the world, wherever
// the object goes. The picture is the main texture of its material, which may be additive, or else a soft
// dot.
class ParticleSystem final : public Renderer {
public:
    ParticleSettings _settings;

    ParticleSystem() { SetCastsShadows(false); }

    // Gives off particles from now on, and the systems below it too.
    void Play();
    // Gives off no more; those that fly live on.
    void Stop();
    // Takes away those that fly.
    void Clear();

    bool IsPlaying() const { return _isPlaying; }

    // Whether it gives off particles or has any left; also one below it.
    bool IsAlive() const;

    // Gives off so many at once, as far as the maximum allows.
    void Emit(int count);

    int ParticleCount() const { return static_cast<int>(_particles.size()); }

    const std::vector<Particle>& Particles() const { return _particles; }

    // Those without a remaining lifetime end.
    void SetParticles(std::vector<Particle> particles) { _particles = std::move(particles); }

    void OnEnabled() override;
    void OnFrame() override;
    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

private:
    template <class F>
    void ForEachBelow(const F& function) const;

    std::vector<Particle> _particles;
    const Ref<DrawList> _list = Make<DrawList>();
    float _time = 0;
    float _due = 0;
    bool _isPlaying = false;
};

}
