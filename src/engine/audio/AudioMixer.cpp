/*
 * Keeps volumes by name and turns them into gains. A group stores only its parameter's name and
 * asks the mixer at each call of Gain, so a change by SetFloat counts from the next call on.
 */
#include "engine/audio/AudioMixer.h"

#include <cmath>

namespace Engine {

AudioMixerGroup::AudioMixerGroup(
    std::string name, std::string volumeParameter, AudioMixerGroup* parent, AudioMixer& mixer)
    : _volumeParameter(std::move(volumeParameter))
    , _parent(parent)
    , _mixer(mixer) {
    SetName(std::move(name));
}

float AudioMixerGroup::Gain() const {
    // Converts decibels to a factor: 0 gives 1 and -20 gives 0.1. With a parent at -20 too, the
    // result is 0.01.
    const float own = std::pow(10.0f, _mixer->GetFloat(_volumeParameter).value_or(0) / 20);
    return _parent ? own * _parent->Gain() : own;
}

AudioMixerGroup& AudioMixer::AddGroup(
    std::string name, std::string volumeParameter, AudioMixerGroup* parent) {
    // Comes before the name is moved away below. A parameter that exists already keeps its value,
    // so groups can share one.
    _parameters.try_emplace(volumeParameter, 0.0f);
    return *_groups.emplace_back(
        Make<AudioMixerGroup>(std::move(name), std::move(volumeParameter), parent, *this));
}

std::optional<float> AudioMixer::GetFloat(std::string_view parameter) const {
    const auto found = _parameters.find(parameter);
    return found == _parameters.end() ? std::nullopt : std::optional(found->second);
}

bool AudioMixer::SetFloat(std::string_view parameter, float value) {
    const auto found = _parameters.find(parameter);
    if (found == _parameters.end())
        return false;
    found->second = value;
    return true;
}

}
