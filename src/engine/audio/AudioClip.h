#pragma once

#include "engine/scene/Object.h"
#include "engine/values/Bytes.h"

#include <cstdint>
#include <vector>

namespace Engine {

// A sound as samples. Those of two channels alternate.
struct SoundData {
    int Channels = 1;
    int SampleRate = 44100;
    std::vector<std::int16_t> Samples;

    // Reads the bytes of a WAV, FLAC, Ogg or MP3 file. Throws FormatError for other formats, and for sounds
    // that are too long or have more than two channels.
    static SoundData Decode(ByteView file);
};

// A sound that sources can play.
class AudioClip final : public Object {
public:
    // Throws ArgumentError unless the data have one or two channels and a sample rate.
    explicit AudioClip(SoundData data, std::string name = "");

    const SoundData& Data() const { return _data; }

    // The length in seconds.
    float Length() const;

private:
    const SoundData _data;
};

}
