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

// A particle. Its position and velocity are in the space of the world.
struct Particle {
    Vector3 Position;
    Vector3 Velocity;
    // The whole lifetime, in seconds.
    float StartLifetime = 0;
    // The seconds that the particle has left to live.
    float RemainingLifetime = 0;
    float Size = 1;
    // The angle within the picture, in degrees.
    float Rotation = 0;
    // The change of Rotation, in degrees per second.
    float Spin = 0;
    Engine::Color Color = Engine::Color::White;
};

// The authored settings of a particle system.
struct ParticleSettings {
    // The length of a round, in seconds. The system emits particles for one round, or for ever if it loops.
    float Duration = 5;
    bool IsLooping = true;
    // Whether the system plays whenever it is enabled.
    bool PlaysByItself = true;
    int MaximumCount = 1000;
    // The number of particles that are emitted per second.
    float Rate = 10;
    // The number of particles that are emitted at once at the start of each round.
    int Burst = 0;
    FloatRange StartLifetime = 5;
    FloatRange StartSpeed = 5;
    FloatRange StartSize = 1;
    FloatRange StartRotation = 0;
    FloatRange Spin = 0;
    Engine::Color StartColor = Engine::Color::White;
    // The factor on the colour of a particle at the end of its life.
    Engine::Color EndColor = Engine::Color(1, 1, 1, 0);
    // The factor on the size of a particle at the end of its life.
    float EndSize = 1;
    // The downward acceleration, in units per second squared.
    float Gravity = 0;
    // Particles start in a direction at most this many degrees off the object's +z axis.
    float ConeAngle = 25;
    // The radius of the disc on which particles start.
    float ConeRadius = 0;
};

// Emits many small pictures that face the camera, such as smoke, sparks or drops. They fly through the world
// independently of the object. The picture is the main texture of the material, which may be additive; by
// default it is a soft dot.
class ParticleSystem final : public Renderer {
public:
    ParticleSettings _settings;

    ParticleSystem() { SetCastsShadows(false); }

    // Starts to emit particles. Like Stop and Clear, this includes the systems below the object.
    void Play();
    // Emits no more particles; those that exist live on.
    void Stop();
    // Removes all particles.
    void Clear();

    bool IsPlaying() const { return _isPlaying; }

    // Whether this system or one below it emits particles or has any left.
    bool IsAlive() const;

    // Emits this many particles at once, as far as the maximum allows.
    void Emit(int count);

    int ParticleCount() const { return static_cast<int>(_particles.size()); }

    const std::vector<Particle>& Particles() const { return _particles; }

    // Particles without any remaining lifetime disappear in the next frame.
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
