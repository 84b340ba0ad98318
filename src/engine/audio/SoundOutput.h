#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/values/Math.h"

#include <AL/alc.h>
#include <unordered_map>
#include <vector>

namespace Engine {

// The device that plays sounds, as far as there is one. Where the clocks move by hand, what it would play is
// mixed in memory instead. Used by Sound alone.
class SoundOutput {
public:
    struct Settings {
        // In the space of the listener, who looks along +z.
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

    // Begins to play a clip, that many seconds from its start, and gives the voice's number: 0 if none is
    // free.
    unsigned Start(const AudioClip& clip, double position);
    static void Set(unsigned voice, const Settings& settings);
    static void SetPaused(unsigned voice, bool isPaused);
    static void End(unsigned voice);

    // Mixes so many seconds, or a part of them, where the clocks move by hand.
    void Mix(double seconds, std::vector<float>& samples) const;

private:
    struct Buffer {
        Handle<const AudioClip> Clip;
        unsigned Name = 0;
    };

    void Open();
    unsigned BufferOf(const AudioClip& clip);

    bool _isOpen = false;
    bool _isMixedByHand = false;
    ALCdevice* _device = nullptr;
    ALCcontext* _context = nullptr;
    std::unordered_map<int, Buffer> _buffers;
};

}
