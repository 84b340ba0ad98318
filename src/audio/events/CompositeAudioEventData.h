#pragma once

#include "audio/events/AAudioEventData.h"

namespace QLCore::AudioSystem::EventData {

// Plays any of several sounds, after its own delay and through its own group.
class CompositeAudioEventData final : public AAudioEventData {
public:
    std::vector<Engine::Ref<AAudioEventData>> Entries;

    void Configure(Engine::AudioSource& source) override;
};

}
