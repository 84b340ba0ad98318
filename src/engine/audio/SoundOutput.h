#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/values/Math.h"

#include <AL/alc.h>
#include <unordered_map>
#include <vector>

namespace Engine {

// Plays sounds on the sound device, if there is one. If the clocks are moved by hand, the sound is mixed in
// memory instead. Only Sound uses this class.
class SoundOutput {
public:
    struct Settings {
        // The position relative to the listener, which looks along +z.
        Vector3 Place{0};
        float SpatialBlend = 0;
        float Gain = 0;
        float Pitch = 1;
        bool IsLooping = false;
    };

    SoundOutput() = default;
    ~SoundOutput();
    SoundOutput(const SoundOutput&) = delete;
    SoundOutput& operator=(const SoundOutput&) = delete;

    // Plays a clip from a position in seconds, and returns the number of the voice, or 0 if none is free.
    unsigned Start(const AudioClip& clip, double position);
    static void Set(unsigned voice, const Settings& settings);
    static void SetPaused(unsigned voice, bool isPaused);
    // Sets the volume of all voices, as a factor.
    void SetLoudness(float loudness);
    // Fades the voice out. A later call of DeleteEnded deletes it.
    void End(unsigned voice);
    // Deletes the voices that have faded out.
    void DeleteEnded();

    // Mixes this many seconds of sound into memory, or less if that is too long. Gives no samples unless the
    // clocks are moved by hand.
    void MixInMemory(double seconds, std::vector<float>& samples);

private:
    struct Buffer {
        Handle<const AudioClip> Clip;
        unsigned Name = 0;
    };

    // A voice that has been turned down at this time.
    struct Ending {
        unsigned Voice;
        double Time;
    };

    void Open();
    unsigned BufferOf(const AudioClip& clip);

    bool _isOpen = false;
    bool _isMixedByHand = false;
    ALCdevice* _device = nullptr;
    ALCcontext* _context = nullptr;
    std::unordered_map<int, Buffer> _buffers;
    std::vector<Ending> _ending;
};

}
