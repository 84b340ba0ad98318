/*
 * Puts the one clip on the source before the base class configures it; without a clip it logs an
 * error and leaves the source untouched.
 */
#include "audio/events/SimpleAudioEventData.h"

#include "engine/core/Log.h"

namespace QLCore::AudioSystem::EventData {

void SimpleAudioEventData::Configure(Engine::AudioSource& source) {
    if (!Clip) {
        Engine::Log::Error(
            "[Audio Service] The audio event " + Name() + " is missing the audio clip reference", this);
        return;
    }
    source._clip = Clip;
    ACommonAudioEventData::Configure(source);
}

}
