#pragma once

#include "audio/events/AAudioEventData.h"

namespace QLCore::AudioSystem::EventData {

// Plays a random one of several sounds, with its own delay and mixer group.
class CompositeAudioEventData final : public AAudioEventData {
public:
    std::vector<Engine::Ref<AAudioEventData>> Entries;

    void Configure(Engine::AudioSource& source) override;
};

}
