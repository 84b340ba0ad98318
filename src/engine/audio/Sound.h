#pragma once

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundOutput.h"
#include "engine/core/Runtime.h"

#include <vector>

namespace Engine {

// Lets sources be heard by the listener: Part<Sound>(). It follows them in each frame, after everything of
// the game has run.
class Sound {
public:
    // Whether all sound is held, whatever the sources do. What plays goes on from the same place afterwards,
    // and what is told to play begins only then.
    bool IsPaused() const { return _isPaused; }

    void SetPaused(bool isPaused);

    // What could be heard in the last frame, left and right in turn, where the clocks move by hand: no device
    // plays it then. Of a long frame, only the first part.
    const std::vector<float>& Heard() const { return _heard; }

private:
    friend class AudioListener;
    friend class AudioSource;

    // A source that plays. It ends before the source does.
    struct Voice {
        AudioSource* Source;
        Ref<AudioClip> Clip;
        // Seconds until it starts, and then those that have been played.
        double Delay;
        double Played = 0;
        double LastTime;
        std::optional<Vector3> LastPlace;
        unsigned Output = 0;
    };

    void Add(AudioListener& listener) { _listeners.push_back(&listener); }

    void Remove(AudioListener& listener) { std::erase(_listeners, &listener); }

    void Begin(AudioSource& source, float delay);
    void End(const AudioSource& source);

    void Update();
    // Whether there is something left to play.
    static bool Advance(Voice& voice);
    void Hear(Voice& voice, double passed);
    // As the listener sees it: from the origin, looking along +z.
    Vector3 PlaceOf(const AudioSource& source) const;

    std::vector<AudioListener*> _listeners;
    std::vector<Voice> _voices;
    double _lastTime = 0;
    bool _isPaused = false;
    std::vector<float> _heard;
    SoundOutput _output;
    const PhaseWork _updating{Phase::Sound, [this] { Update(); }};
};

}
