#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Component.h"
#include "engine/values/Curve.h"

namespace Engine {

// How a sound fades with the distance.
enum class AudioRolloffMode {
    Logarithmic, // halves with each doubling of the distance, up to the maximum distance
    Linear,      // decreases evenly, to silence at the maximum distance
    Custom,      // follows a curve over the distance divided by the maximum distance
};

// Plays one clip at a time, at the place of its object. A clip takes its full time even if there is no sound
// device.
class AudioSource final : public Component {
public:
    Ref<AudioClip> _clip;
    // The group that the sound belongs to. Without a group, only the source's own volume counts.
    Handle<AudioMixerGroup> _output;
    float _volume = 1;
    float _pitch = 1;
    bool _mute = false;
    bool _loop = false;
    // From 0 to 1. At 0 the sound is the same everywhere; at 1 it comes from its place in the world.
    float _spatialBlend = 0;
    float _dopplerLevel = 1;
    AudioRolloffMode _rolloffMode = AudioRolloffMode::Logarithmic;
    // Up to this distance the sound has its full volume, unless it follows a custom curve.
    float _minDistance = 1;
    // From this distance on the sound fades no further; see AudioRolloffMode.
    float _maxDistance = 500;
    Curve _customRolloffCurve;

    // The fields from here to _reverbZoneMixCurve only store their values: none of them has an effect.
    bool _bypassEffects = false;
    bool _bypassListenerEffects = false;
    bool _bypassReverbZones = false;
    bool _playOnAwake = false;
    int _priority = 128;
    float _reverbZoneMix = 1;
    Curve _spreadCurve;
    Curve _spatialBlendCurve;
    Curve _reverbZoneMixCurve;

    // Plays the clip from its start, after a delay in seconds. Only stops the source if it has no clip or is
    // turned off.
    void Play(float delay = 0);
    void Stop();

    // True from the call of Play to the end of the clip.
    bool IsPlaying() const { return _isPlaying; }

    // The volume at this distance from the listener, as a factor.
    float VolumeAt(float distance) const;

    void OnDisabled() override { Stop(); }

private:
    friend class Sound;

    bool _isPlaying = false;
};

}
