#pragma once

#include "engine/scene/DataAsset.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class AudioMixer;

// A group of sounds with a volume of its own.
class AudioMixerGroup final : public Object {
public:
    // The mixer that the group belongs to.
    AudioMixer& Mixer() const { return *_mixer; }

    // The volume of this group multiplied by that of the groups above it, as a factor.
    float Gain() const;

private:
    friend class AudioMixer;
    template <class T, class... Arguments>
    friend Ref<T> Make(Arguments&&...);

    AudioMixerGroup(
        std::string name, std::string volumeParameter, AudioMixerGroup* parent, AudioMixer& mixer);

    const std::string _volumeParameter;
    const Handle<AudioMixerGroup> _parent;
    const Handle<AudioMixer> _mixer;
};

// Authored groups of sounds. Their volumes are parameters in decibels that can be read and set by name, 0 at
// first.
class AudioMixer final : public DataAsset {
public:
    // Adds a group below another one, or at the top if the parent is null.
    AudioMixerGroup& AddGroup(
        std::string name, std::string volumeParameter, AudioMixerGroup* parent = nullptr);

    // The parameter's value, or none if no group has it.
    std::optional<float> GetFloat(std::string_view parameter) const;

    // Sets the parameter's value. Returns false if no group has it.
    bool SetFloat(std::string_view parameter, float value);

private:
    std::vector<Ref<AudioMixerGroup>> _groups;
    std::map<std::string, float, std::less<>> _parameters;
};

}
