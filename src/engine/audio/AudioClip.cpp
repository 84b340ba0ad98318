/*
 * Decodes sound files held in memory and checks the samples that a clip is made of. Decode lets
 * libsndfile read the bytes through the callbacks of OpenFile and collects 16-bit samples block by
 * block. AudioClip then takes over such data and rejects a wrong channel count or sample rate.
 */
#include "engine/audio/AudioClip.h"

#include <cstring>

#include <sndfile.h>

namespace Engine {

namespace {

// About 268 million samples, or 512 MiB. That is some 50 minutes of stereo at 44100 Hz.
constexpr std::size_t MostSamples = std::size_t(1) << 28;

// A file in memory, with the functions that the decoder reads it by.
struct OpenFile {
    ByteView Content;
    sf_count_t Place = 0;

    sf_count_t Size() const { return static_cast<sf_count_t>(Content.size()); }

    static sf_count_t GetSize(void* file) { return static_cast<OpenFile*>(file)->Size(); }

    static sf_count_t Seek(sf_count_t offset, int from, void* file) {
        auto& self = *static_cast<OpenFile*>(file);
        const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? self.Place : self.Size();
        // Keeping the place within the content means that Read never finds a negative rest.
        return self.Place = std::clamp<sf_count_t>(base + offset, 0, self.Size());
    }

    static sf_count_t Read(void* to, sf_count_t count, void* file) {
        auto& self = *static_cast<OpenFile*>(file);
        // At the end of the content the count becomes 0, which tells the decoder that the file is
        // over.
        count = std::clamp<sf_count_t>(count, 0, self.Size() - self.Place);
        if (count > 0)
            std::memcpy(to, self.Content.data() + self.Place, static_cast<std::size_t>(count));
        self.Place += count;
        return count;
    }

    // The callback table has a place for writing, but the file is opened for reading only.
    static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }

    static sf_count_t Tell(void* file) { return static_cast<OpenFile*>(file)->Place; }
};

}

SoundData SoundData::Decode(ByteView file) {
    // Declared before the sound, so that it still exists when sf_close runs at the end or on an
    // exception.
    OpenFile open{file};
    SF_VIRTUAL_IO access = {
        OpenFile::GetSize, OpenFile::Seek, OpenFile::Read, OpenFile::Write, OpenFile::Tell};
    SF_INFO info = {};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> sound(
        sf_open_virtual(&access, SFM_READ, &info, &open), &sf_close);
    if (!sound)
        throw FormatError(std::string("The sound cannot be read: ") + sf_strerror(nullptr));
    if (info.channels > 2)
        throw FormatError("The sound has more than two channels.");

    SoundData data{info.channels, info.samplerate, {}};
    // The length in the file's header is not used, because it may be wrong.
    std::vector<std::int16_t> block(static_cast<std::size_t>(info.channels) * 4096);
    // A frame holds one sample for each channel, so the last, shorter block adds just frames *
    // channels samples. The loop ends when no frame is left.
    while (const sf_count_t frames = sf_readf_short(sound.get(), block.data(), 4096)) {
        data.Samples.insert(data.Samples.end(), block.begin(), block.begin() + frames * info.channels);
        if (data.Samples.size() > MostSamples)
            throw FormatError("The sound is too long.");
    }
    return data;
}

AudioClip::AudioClip(SoundData data, std::string name)
    : _data(std::move(data)) {
    if (_data.Channels < 1 || _data.Channels > 2 || _data.SampleRate < 1)
        throw ArgumentError("data");
    SetName(std::move(name));
}

float AudioClip::Length() const {
    // Counts in double, because float is exact only up to 2^24 whole numbers. 88200 samples in two
    // channels at 44100 Hz make 1 second.
    return static_cast<float>(static_cast<double>(_data.Samples.size()) / _data.Channels / _data.SampleRate);
}

}
