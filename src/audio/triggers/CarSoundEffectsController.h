#pragma once

#include "audio/triggers/AAudioTrigger.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays the sound of a running engine, whose pitch rises with the speed.
class CarSoundEffectsController final : public AAudioTrigger {
public:
    void Play() { PlayAudio(); }

    void Stop();

    bool IsPlaying() const { return _handler && _handler->IsPlaying(); }

    // 1 while nothing plays.
    float Pitch() const;
    void SetPitch(float pitch);

    // How far the engine can be heard.
    float AudibleDistance() const;

    void PlayAudio() override;

private:
    // None unless the sound plays: afterwards its source plays other ones.
    Engine::Handle<Engine::AudioSource> Source() const;

    ::QLCore::AudioSystem::AudioService::Handler _handler;
};

}
