/*
 * An audio event whose sound is the same single clip each time.
 */
#pragma once

#include "audio/events/ACommonAudioEventData.h"

namespace QLCore::AudioSystem::EventData {

// Plays one clip.
class SimpleAudioEventData final : public ACommonAudioEventData {
public:
    // Must be set before Configure is called, which otherwise gives up with an error.
    Engine::Ref<Engine::AudioClip> Clip;

    void Configure(Engine::AudioSource& source) override;
};

}
