#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/scene/DataAsset.h"

namespace QLCore::AudioSystem::EventData {

// An authored sound: what to play, and how a source is to be set up for it.
class AAudioEventData : public Engine::DataAsset {
public:
    // How long the sound waits before it starts.
    float DelaySeconds = 0;
    // Overrides the group that the player would choose.
    Engine::Handle<Engine::AudioMixerGroup> AudioMixerOutput;

    // Gives the source a clip and its settings. A source that is left without a clip plays nothing.
    virtual void Configure(Engine::AudioSource& source) = 0;
};

}
