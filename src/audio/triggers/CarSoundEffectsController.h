#pragma once

#include "audio/triggers/AAudioTrigger.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays the sound of a running engine, whose pitch rises with the speed.
class CarSoundEffectsController final : public AAudioTrigger {
public:
    void Play() { PlayAudio(); }

    void Stop();

    bool IsPlaying() const { return _handler && _handler->IsPlaying(); }

    // The current pitch, or 1 while nothing plays.
    float Pitch() const;
    void SetPitch(float pitch);

    // How far the engine can be heard.
    float AudibleDistance() const;

    void PlayAudio() override;

private:
    // The sound's audio source, or none unless it is playing: the source of an ended sound plays others.
    Engine::Handle<Engine::AudioSource> Source() const;

    ::QLCore::AudioSystem::AudioService::Handler _handler;
};

}
