#pragma once

#include "audio/events/ACommonAudioEventData.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays its clips in turn. All callers share one position in the sequence.
class SequencedAudioEvent final : public ::QLCore::AudioSystem::EventData::ACommonAudioEventData {
public:
    std::vector<Engine::Ref<Engine::AudioClip>> _clips;

    void Configure(Engine::AudioSource& source) override;

private:
    std::size_t _nextClip = 0;
};

}
