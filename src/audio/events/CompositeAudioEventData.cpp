/*
 * Hands the source to one randomly picked entry, or leaves it untouched without entries.
 */
#include "audio/events/CompositeAudioEventData.h"

#include "engine/values/Random.h"

namespace QLCore::AudioSystem::EventData {

void CompositeAudioEventData::Configure(Engine::AudioSource& source) {
    if (!Entries.empty())
        Engine::Random::Shared().Pick(Entries)->Configure(source);
}

}
