#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Component.h"
#include "engine/values/Curve.h"

namespace Engine {

// How a sound fades with the distance.
enum class AudioRolloffMode {
    Logarithmic, // by half with each doubling, down to the maximum distance
    Linear,      // evenly, to silence at the maximum distance
    Custom,      // by a curve over the part of the maximum distance
};

// Plays one clip at a time from where its object is. A clip takes as long as it should, whether or not the
// device can be heard.
class AudioSource final : public Component {
public:
    Ref<AudioClip> _clip;
    // Without a group nothing but the source's own volume counts.
    Handle<AudioMixerGroup> _output;
    float _volume = 1;
    float _pitch = 1;
    bool _mute = false;
    bool _loop = false;
    // From 0, heard alike from everywhere, to 1, heard from its place in the world.
    float _spatialBlend = 0;
    float _dopplerLevel = 1;
    AudioRolloffMode _rolloffMode = AudioRolloffMode::Logarithmic;
    // Up to the minimum distance the sound has its full volume.
    float _minDistance = 1;
    float _maxDistance = 500;
    Curve _customRolloffCurve;

    // These can be set and read, but do not change the sound.
    bool _bypassEffects = false;
    bool _bypassListenerEffects = false;
    bool _bypassReverbZones = false;
    bool _playOnAwake = false;
    int _priority = 128;
    float _reverbZoneMix = 1;
    Curve _spreadCurve;
    Curve _spatialBlendCurve;
    Curve _reverbZoneMixCurve;

    // Plays the clip from its start, after so many seconds. Does nothing without a clip or while switched
    // off.
    void Play(float delay = 0);
    void Stop();

    // From the call of Play to the end of the clip.
    bool IsPlaying() const { return _isPlaying; }

    // The factor that the distance to the listener puts on the sound.
    float VolumeAt(float distance) const;

    void OnDisabled() override { Stop(); }

private:
    friend class Sound;

    bool _isPlaying = false;
};

}
