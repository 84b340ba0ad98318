#pragma once

#include "audio/triggers/AAudioTrigger.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays music at its own position, until its object is disabled. Background music fades out near it.
class SpatialMusicTrigger final : public AAudioTrigger {
public:
    bool _playOnStart = true;

    void OnStarted() override {
        AAudioTrigger::OnStarted();
        if (_playOnStart)
            PlayAudio();
    }

    void PlayAudio() override { AudioService()->PlaySpatialMusic(*_audioData, Transform()); }
};

}
