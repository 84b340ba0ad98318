#pragma once

#include "audio/AAudioPlayer.h"

namespace QLCore::AudioSystem {

// Plays sound effects.
class AudioEffectsPlayer final : public AAudioPlayer {
public:
    using AAudioPlayer::AAudioPlayer;

    Engine::Ref<IReadOnlyAudioEventHandler> PlayAudio(
        EventData::AAudioEventData& audioEvent, const Engine::Handle<Engine::Transform>& objectToFollow) {
        return Start(audioEvent, objectToFollow);
    }

    // Sets the volume of the sound's source, in place of the authored one.
    void SetAudioVolume(const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler, float volume) {
        if (const Handler handler = FindPlaying(readOnlyHandler))
            handler->SetVolume(volume);
    }
};

}
