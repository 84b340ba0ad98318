/*
 * Keeps at most one engine sound going through a single handler, and reaches the pitch through
 * that sound's source. When nothing plays, reading the pitch gives 1 and setting it does nothing,
 * so a pitch must be set after Play.
 */
#include "audio/triggers/CarSoundEffectsController.h"

#include "audio/AudibleDistance.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

void CarSoundEffectsController::PlayAudio() {
    // Otherwise the old sound would play on with no handler left here to stop it.
    if (_handler)
        AudioService()->StopAudioEffect(_handler);
    _handler = AudioService()->PlayAudioEffect(*_audioData, Transform());
}

void CarSoundEffectsController::Stop() {
    // The service may be destroyed before this component; the handler is dropped either way.
    if (_handler && AudioService())
        AudioService()->StopAudioEffect(_handler);
    _handler = nullptr;
}

float CarSoundEffectsController::Pitch() const {
    const auto source = Source();
    return source ? source->_pitch : 1;
}

void CarSoundEffectsController::SetPitch(float pitch) {
    if (const auto source = Source())
        source->_pitch = pitch;
}

float CarSoundEffectsController::AudibleDistance() const {
    return Audio::AudibleDistance::Of(*_audioData);
}

Engine::Handle<Engine::AudioSource> CarSoundEffectsController::Source() const {
    return IsPlaying() ? _handler->GetAudioSource() : nullptr;
}

}
