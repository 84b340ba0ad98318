#pragma once

#include "audio/AAudioPlayer.h"

namespace QLCore::AudioSystem {

// Plays the music of a place or a screen.
class BackgroundMusicPlayer final : public AAudioPlayer {
public:
    using AAudioPlayer::AAudioPlayer;

    // Stops all other pieces first, unless the new one is additive.
    Engine::Ref<IReadOnlyAudioEventHandler> PlayAudio(
        EventData::AAudioEventData& audioEvent, bool isAdditive);

    // Turns all pieces down, from 1 for their own volume to 0 for silence.
    void SetAudiosVolume(float value);
};

}
