/*
 * Gives a remotely driven car its engine and tyre sounds, judged by its velocity. Each update
 * first checks whether the car can be heard, and sets pitch and squeal only if so.
 */
#include "things/vehicles/driving/RemoteCarSfxResolver.h"

#include "things/vehicles/driving/Driving.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;

// The pitch is read from the member, as the parameter has been moved from by then. This relies on
// _engineSfxController being declared before _initialPitch.
RemoteCarSfxResolver::RemoteCarSfxResolver(const Animation::IVelocityProvider& velocity, Sound engine,
    Sound tires, const Engine::Transform& vehicle, Handle<Audio::AudioPlaybackLimiter> playbackLimiter)
    : _velocityProvider(velocity)
    , _engineSfxController(std::move(engine))
    , _tireSfxController(std::move(tires))
    , _playbackLimiter(std::move(playbackLimiter))
    , _initialPitch(_engineSfxController->Pitch())
    , _transform(vehicle) {}

void RemoteCarSfxResolver::StartSfx() {
    // A car that is too far away stays silent here; UpdateAudibility starts its engine once it can
    // be heard.
    if (_playbackLimiter->IsAudible(_transform.Position(), _engineSfxController->AudibleDistance()))
        _engineSfxController->Play();
}

void RemoteCarSfxResolver::UpdateSfx() {
    if (!UpdateAudibility())
        return;
    const Vector3 velocity = _velocityProvider.Velocity();
    const float speed = Length(velocity);
    if (speed <= RemoteStandingSpeed)
        return;
    // Tyres squeal by sideways speed alone, and the check for playing keeps the sound from
    // restarting at each update.
    if (std::abs(Dot(velocity, _transform.Right())) <= SlidingSpeed)
        _tireSfxController->Stop();
    else if (!_tireSfxController->IsPlaying())
        _tireSfxController->Play();
    _engineSfxController->SetPitch(speed / SpeedOfPitch + _initialPitch);
}

// The engine's playing state decides which question the limiter gets: whether a sound may start,
// or whether a running one may go on.
bool RemoteCarSfxResolver::UpdateAudibility() {
    const Vector3 position = _transform.Position();
    const float distance = _engineSfxController->AudibleDistance();
    if (_engineSfxController->IsPlaying()) {
        if (_playbackLimiter->IsStillAudible(position, distance))
            return true;
        // Stops the tyres as well, since UpdateSfx returns before it reaches them.
        StopSfx();
        return false;
    }
    if (!_playbackLimiter->IsAudible(position, distance))
        return false;
    _engineSfxController->Play();
    return true;
}

void RemoteCarSfxResolver::StopSfx() {
    _engineSfxController->Stop();
    _tireSfxController->Stop();
}

}
