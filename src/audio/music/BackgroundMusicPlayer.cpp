/*
 * Starts background pieces with no object to follow, and scales the volume of the current ones.
 */
#include "audio/music/BackgroundMusicPlayer.h"

namespace QLCore::AudioSystem {

Engine::Ref<IReadOnlyAudioEventHandler> BackgroundMusicPlayer::PlayAudio(
    EventData::AAudioEventData& audioEvent, bool isAdditive) {
    if (!isAdditive)
        StopAllAudios();
    return Start(audioEvent, nullptr);
}

void BackgroundMusicPlayer::SetAudiosVolume(float value) {
    // Scaling the original volume keeps repeated calls from compounding: 0.8 at factor 0.5 gives
    // 0.4 each time.
    for (const Handler& handler : _handlers)
        handler->SetVolume(handler->OriginalVolume() * Engine::Clamp01(value));
}

}
