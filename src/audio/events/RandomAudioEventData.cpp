/*
 * Gives the source a random clip and the common settings, or logs an error without clips.
 */
#include "audio/events/RandomAudioEventData.h"

namespace QLCore::AudioSystem::EventData {

void RandomAudioEventData::Configure(Engine::AudioSource& source) {
    if (Clips.empty()) {
        LogMissingClips();
        return;
    }
    source._clip = Engine::Random::Shared().Pick(Clips);
    ACommonAudioEventData::Configure(source);
}

}
