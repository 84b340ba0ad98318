#pragma once

#include "engine/audio/AudioMixer.h"

namespace QLCore::AudioSystem {

struct MixerGroupData {
    Engine::Handle<Engine::AudioMixerGroup> AudioMixerGroup;
    // The mixer's parameter that holds the group's volume.
    std::string VolumeExposedKey;
};

// The authored settings of the audio service. There is one.
class AudioServiceSettings final : public Engine::DataAsset {
public:
    // The name under which the settings are registered as content.
    static constexpr const char* Key = "QLCore/AudioServiceSettings";

    MixerGroupData AudioEffectsMixerData;
    MixerGroupData BackgroundMusicMixerData;
    // The mixer's parameter that holds the volume of everything.
    std::string GeneralVolumeExposedKey;
    // The number of audio sources that are created at the start.
    int InitialObjectPoolSize = 40;
    // The largest number of idle audio sources that are kept.
    int MaxObjectPoolSize = 60;

    Engine::AudioMixer& GeneralAudioMixer() const { return AudioEffectsMixerData.AudioMixerGroup->Mixer(); }

    // Throws KeyNotFoundError if there are none.
    static Engine::Ref<AudioServiceSettings> Load();
};

}
