/*
 * Logs a warning whenever the default resolver is constructed; the search itself is inherited. The
 * base constructor runs first, so the scenes have already been searched once by then.
 */
#include "audio/music/DefaultAudioListenerResolver.h"

#include "engine/core/Log.h"

namespace QLCore::AudioSystem {

DefaultAudioListenerResolver::DefaultAudioListenerResolver() {
    Engine::Log::Warning(
        "[Audio Service] You are currently using the default audio listener resolver that finds the audio "
        "listener through the find objects calls, which is not ideal. To get a better performance in this "
        "behaviour, implement a custom IAudioListenerResolver and pass it in the initialization call of the "
        "audioService");
}

}
