#pragma once

#include "audio/AudioPlaybackLimiter.h"
#include "audio/triggers/CarSoundEffectsController.h"
#include "avatar/IVelocityProvider.h"
#include "things/vehicles/driving/ICarSfxResolver.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Plays the sounds of a car that another player drives, while it is near enough.
class RemoteCarSfxResolver final : public ICarSfxResolver {
public:
    using Sound = Engine::Handle<Audio::CarSoundEffectsController>;

    // The provider must outlive this object.
    RemoteCarSfxResolver(const Animation::IVelocityProvider& velocity, Sound engine, Sound tires,
        const Engine::Transform& vehicle, Engine::Handle<Audio::AudioPlaybackLimiter> playbackLimiter);

    void StartSfx() override;
    void UpdateSfx() override;
    void StopSfx() override;

private:
    // Starts or stops the engine's sound by its distance. Returns whether it plays.
    bool UpdateAudibility();

    const Animation::IVelocityProvider& _velocityProvider;
    const Sound _engineSfxController;
    const Sound _tireSfxController;
    const Engine::Handle<Audio::AudioPlaybackLimiter> _playbackLimiter;
    const float _initialPitch;
    const Engine::Transform& _transform;
};

}
