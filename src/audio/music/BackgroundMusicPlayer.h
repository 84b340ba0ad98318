#pragma once

#include "audio/AAudioPlayer.h"

namespace QLCore::AudioSystem {

// Plays background music, which sounds the same everywhere.
class BackgroundMusicPlayer final : public AAudioPlayer {
public:
    using AAudioPlayer::AAudioPlayer;

    // Stops all other pieces first, unless the new one is additive.
    Engine::Ref<IReadOnlyAudioEventHandler> PlayAudio(
        EventData::AAudioEventData& audioEvent, bool isAdditive);

    // Scales the volume of all pieces: 1 gives their authored volume, 0 silence.
    void SetAudiosVolume(float value);
};

}
