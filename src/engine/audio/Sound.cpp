#include "engine/audio/Sound.h"

#include "engine/core/Clock.h"

namespace Engine {

namespace {

// In units per second.
constexpr float SpeedOfSound = 343;

// The factor on the pitch of a sound that comes nearer or goes away.
float DopplerFactor(const Vector3& before, const Vector3& now, double seconds, float level) {
    const float approach = (Length(before) - Length(now)) / static_cast<float>(seconds);
    return SpeedOfSound / (SpeedOfSound - std::clamp(approach * level, -SpeedOfSound, SpeedOfSound / 2));
}

}

void Sound::Begin(AudioSource& source, float delay) {
    _voices.push_back({&source, source._clip, delay, 0, Clock::RealTime(), {}, 0, delay <= 0});
}

void Sound::End(const AudioSource& source) {
    const auto voice = std::ranges::find(_voices, &source, &Voice::Source);
    _output.End(voice->Output);
    _voices.erase(voice);
}

void Sound::SetPaused(bool isPaused) {
    if (std::exchange(_isPaused, isPaused) == isPaused)
        return;
    // The time until now counts as played; the time of the pause does not.
    const double now = Clock::RealTime();
    for (Voice& voice : _voices) {
        if (isPaused)
            voice.Delay -= now - voice.LastTime;
        voice.LastTime = now;
        voice.LastPlace.reset();
        if (!isPaused)
            SoundOutput::SetPaused(voice.Output, false);
    }
}

bool Sound::Advance(Voice& voice) {
    const double now = Clock::RealTime();
    voice.Delay -= now - std::exchange(voice.LastTime, now);
    if (voice.Delay > 0)
        return true;
    voice.Played -= std::exchange(voice.Delay, 0) * std::max(voice.Source->_pitch, 0.0f);
    // The frame in which a sound begins may be long, as when a click opens a screen. The sound is heard after
    // it, from its start.
    constexpr double LongFrame = 0.5;
    if (std::exchange(voice.IsNew, false) && voice.Played < LongFrame)
        voice.Played = 0;
    const double length = voice.Clip->Length();
    if (voice.Played < length)
        return true;
    voice.Played = length > 0 ? std::fmod(voice.Played, length) : 0;
    return voice.Source->_loop;
}

void Sound::Update() {
    const double now = Clock::RealTime();
    const double passed = now - std::exchange(_lastTime, now);
    _output.DeleteEnded();
    if (_isPaused) {
        UpdatePause(passed);
        return;
    }
    FadeTo(1, passed);
    for (std::size_t i = _voices.size(); i-- > 0;) {
        Voice& voice = _voices[i];
        if (!Advance(voice))
            voice.Source->Stop();
        else if (voice.Delay <= 0)
            UpdateOutput(voice, passed);
    }
    _output.MixInMemory(_voices.empty() ? 0 : passed, _samples);
}

void Sound::UpdatePause(double passed) {
    // The last step of the fading has been played by now.
    const bool isSilent = _loudness == 0;
    for (const Voice& voice : _voices) {
        if (isSilent)
            SoundOutput::SetPaused(voice.Output, true);
    }
    FadeTo(0, passed);
    _output.MixInMemory(isSilent ? 0 : passed, _samples);
}

void Sound::FadeTo(float loudness, double passed) {
    constexpr double FadeTime = 0.15;
    // Not even a long frame makes it sudden.
    constexpr double LongestStep = 0.05;
    const double step = std::min(passed, LongestStep) / FadeTime;
    _loudness = MoveTowards(_loudness, loudness, static_cast<float>(step));
    _output.SetLoudness(_loudness);
}

Vector3 Sound::PlaceOf(const AudioSource& source) const {
    const Vector3 position = source.Transform().Position();
    if (_listeners.empty())
        return position;
    // The listener's scale must not change distances.
    const Transform& ears = _listeners.front()->Transform();
    return ears.DirectionToLocal(position - ears.Position());
}

void Sound::UpdateOutput(Voice& voice, double passed) {
    if (!voice.Output)
        voice.Output = _output.Start(*voice.Clip, voice.Played);
    const AudioSource& source = *voice.Source;
    const float blend = Clamp01(source._spatialBlend);
    const Vector3 place = PlaceOf(source);
    const Vector3 before = std::exchange(voice.LastPlace, place).value_or(place);

    SoundOutput::Settings settings;
    settings.Place = place;
    settings.SpatialBlend = blend;
    settings.IsLooping = source._loop;
    settings.Pitch = std::max(source._pitch, 0.0f);
    if (passed > 0)
        settings.Pitch *= DopplerFactor(before, place, passed, source._dopplerLevel * blend);
    if (!source._mute)
        settings.Gain = source._volume * Lerp(1, source.VolumeAt(Length(place)), blend) *
                        (source._output ? source._output->Gain() : 1);
    _output.Set(voice.Output, settings);
}

}
