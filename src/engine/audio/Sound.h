#pragma once

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundOutput.h"
#include "engine/core/Runtime.h"

#include <vector>

namespace Engine {

// Plays the sources as the listener hears them: Part<Sound>(). It updates them in each frame, after the
// game's own callbacks.
class Sound {
public:
    // Whether all sound is paused. It fades out and in. Afterwards, clips go on from the same place; those
    // that were started during the pause begin only then.
    bool IsPaused() const { return _isPaused; }

    void SetPaused(bool isPaused);

    // The samples of the last frame, left and right alternating, for tests. Empty unless the clocks are moved
    // by hand; then sound is mixed in memory instead of being played. Of a long frame, only the first part is
    // mixed.
    const std::vector<float>& MixedSamples() const { return _samples; }

private:
    friend class AudioListener;
    friend class AudioSource;

    // One source that plays. It is removed before the source is destroyed.
    struct Voice {
        AudioSource* Source;
        Ref<AudioClip> Clip;
        // Seconds until the clip starts.
        double Delay;
        // Seconds of the clip that have been played.
        double Played = 0;
        double LastTime;
        std::optional<Vector3> LastPlace;
        unsigned Output = 0;
        // Whether it was started in this frame, to play at once.
        bool IsNew;
    };

    void Add(AudioListener& listener) { _listeners.push_back(&listener); }

    void Remove(AudioListener& listener) { std::erase(_listeners, &listener); }

    void Begin(AudioSource& source, float delay);
    void End(const AudioSource& source);

    void Update();
    // Updates the time that has been played. Returns whether there is something left to play.
    static bool Advance(Voice& voice);
    void UpdateOutput(Voice& voice, double passed);
    // Goes on fading out, and stops all outputs once they are silent.
    void UpdatePause(double passed);
    void FadeTo(float loudness, double passed);
    // The position relative to the listener, which looks along +z.
    Vector3 PlaceOf(const AudioSource& source) const;

    std::vector<AudioListener*> _listeners;
    std::vector<Voice> _voices;
    double _lastTime = 0;
    bool _isPaused = false;
    // From 0, when a pause has silenced everything, to 1.
    float _loudness = 1;
    std::vector<float> _samples;
    SoundOutput _output;
    const PhaseWork _updating{Phase::Sound, [this] { Update(); }};
};

}
