#pragma once

#include "audio/AudioPlaybackLimiter.h"
#include "audio/triggers/AAudioTrigger.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays an effect from its own place, for as long as its object is on. Nothing plays where nobody would hear
// it.
class AudioEffectTrigger final : public AAudioTrigger {
public:
    bool _playOnStart = true;

    void OnStarted() override;
    void PlayAudio() override;

private:
    Engine::Handle<AudioPlaybackLimiter> _limiter;
};

}
