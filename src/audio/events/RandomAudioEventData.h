#pragma once

#include "audio/events/ACommonAudioEventData.h"

namespace QLCore::AudioSystem::EventData {

// Plays a random one of its clips.
class RandomAudioEventData final : public ACommonAudioEventData {
public:
    std::vector<Engine::Ref<Engine::AudioClip>> Clips;

    void Configure(Engine::AudioSource& source) override;
};

}
