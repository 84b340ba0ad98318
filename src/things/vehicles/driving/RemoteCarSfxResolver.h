#pragma once

#include "audio/AudioPlaybackLimiter.h"
#include "audio/triggers/CarSoundEffectsController.h"
#include "avatar/IVelocityProvider.h"
#include "things/vehicles/driving/ICarSfxResolver.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Lets one hear a car that somebody else steers, as long as it is near enough.
class RemoteCarSfxResolver final : public ICarSfxResolver {
public:
    using Sound = Engine::Handle<Audio::CarSoundEffectsController>;

    // The provider tells how the vehicle moves, and lives as long as it does.
    RemoteCarSfxResolver(const Animation::IVelocityProvider& velocity, Sound engine, Sound tires,
        const Engine::Transform& vehicle, Engine::Handle<Audio::AudioPlaybackLimiter> playbackLimiter);

    void StartSfx() override;
    void UpdateSfx() override;
    void StopSfx() override;

private:
    // Whether the engine is to be heard by now.
    bool UpdateAudibility();

    const Animation::IVelocityProvider& _velocityProvider;
    const Sound _engineSfxController;
    const Sound _tireSfxController;
    const Engine::Handle<Audio::AudioPlaybackLimiter> _playbackLimiter;
    const float _initialPitch;
    const Engine::Transform& _transform;
};

}
