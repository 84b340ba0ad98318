#pragma once

#include "engine/scene/Object.h"
#include "engine/values/Bytes.h"

#include <cstdint>
#include <vector>

namespace Engine {

// A sound as samples, those of its one or two channels in turn.
struct SoundData {
    int Channels = 1;
    int SampleRate = 44100;
    std::vector<std::int16_t> Samples;

    // Reads the bytes of a WAV, FLAC, Ogg or MP3 file. Throws FormatError for anything else, and for what is
    // too long.
    static SoundData Decode(ByteView file);
};

// A sound that sources can play.
class AudioClip final : public Object {
public:
    // Throws ArgumentError for data without a channel, for more than two, and without a sample rate.
    explicit AudioClip(SoundData data, std::string name = "");

    const SoundData& Data() const { return _data; }

    // In seconds.
    float Length() const;

private:
    const SoundData _data;
};

}
