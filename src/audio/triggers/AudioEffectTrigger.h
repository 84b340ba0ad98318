#pragma once

#include "audio/AudioPlaybackLimiter.h"
#include "audio/triggers/AAudioTrigger.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays an effect at its own position, until its object is disabled. The limiter may refuse the effect, for
// example out of hearing range.
class AudioEffectTrigger final : public AAudioTrigger {
public:
    bool _playOnStart = true;

    void OnStarted() override;
    void PlayAudio() override;

private:
    Engine::Handle<AudioPlaybackLimiter> _limiter;
};

}
