#include "content/sounds/TownMusic.h"

#include "audio/events/SimpleAudioEventData.h"
#include "content/sounds/Band.h"

namespace Content {

using namespace Engine;
using QLCore::AudioSystem::EventData::SimpleAudioEventData;
using Tone = Synthesizer::Tone;

namespace {

SoundData ComposePromenade() {
    // C major. Two phrases that begin alike, of which the second ends on the tonic.
    constexpr auto Stroll = "C  E5 - G5 E5 | G/B  D5 - - B4 | Am  C5 - E5 C5 | F  A4 - - G4 |"
                            "C  E5 - G5 C6 | G  B5 - G5 - | F  F5 E5 D5 A4 | C  C5 - - -";
    // A look into the pond, in A minor.
    constexpr auto Pond = "Am7  E5 - - D5 | Em7  D5 - B4 - | F  C5 - A4 C5 | C/E  G4 - - - |"
                          "Dm7  F5 - E5 D5 | E7  B4 - D5 - | Am  C5 - B4 A4 | G7  B4 - D5 F5";
    constexpr auto StrollAgain = "C  E5 - G5 E5 | G/B  D5 - - - - - C5 B4 | Am  C5 D5 E5 C5 | F  A4 - G4 - |"
                                 "C  E5 - G5 C6 | G  B5 - A5 G5 | F  A5 G5 F5 D5 | C  C5 - - -";
    // The view over the roofs, and down the hill again.
    constexpr auto View = "F  A5 - - C6 | G/F  B5 - G5 - | Em7  G5 - - B5 | Am  A5 - E5 - |"
                          "Dm7  F5 - A5 F5 | Fm  F5 - Ab5 F5 | C/G  E5 - - G5 | G7  F5 - D5 B4";
    return PlayTune(2.64f, {{.Notes = Stroll, .Harp = "02123212"},
                               {.Notes = Pond, .Lead = Tone::Pluck, .Harp = "0.2.1.2.", .Strings = 0.018f},
                               {.Notes = StrollAgain, .Harp = "02123212"},
                               {.Notes = View, .Harp = "0.123.21", .Strings = 0.022f}})
        .DataInHall();
}

SoundData ComposeWinterWalk() {
    // A minor, with bells.
    constexpr auto Frost = "Am  E5 - - C5 | F  F5 - E5 - | C  G5 - - E5 | G  D5 - - - |"
                           "Am  C5 - E5 A5 | Dm  A5 - F5 - | E  E5 - D5 B4 | E7  G#4 - B4 -";
    // Warm windows, in C major.
    constexpr auto Windows = "F  A4 - C5 F5 | C/E  E5 - - C5 | Dm7  D5 - F5 A5 | G  G5 - - - |"
                             "F  A5 - G5 F5 | C/E  G5 - E5 - | Dm7  F5 - E5 D5 | E7  E5 - - -";
    // Flakes that fall, each a little lower than the last but one.
    constexpr auto Flakes = "Am  A5 - - E5 | Dm7  F5 - - C5 | G7  G5 - - D5 | Cmaj7  E5 - - B4 |"
                            "F  F5 - - C5 | Bm7b5  D5 - - A4 | E7  B4 - D5 - | E7  G#4 - B4 D5";
    return PlayTune(2.96f, {{.Notes = Frost, .Lead = Tone::Bell, .Harp = "02123212"},
                               {.Notes = Windows, .Harp = "0.2.1.2.", .Strings = 0.022f},
                               {.Notes = Flakes, .Lead = Tone::Bell, .Harp = "0.123.21"}})
        .DataInHall();
}

SoundData ComposeNightWatch() {
    // D minor, slow and soft, like sleepy humming.
    constexpr auto Humming = "Dm  A4 - - F4 | Bb  G4 - F4 - | F  A4 - - C5 | A  C#5 - A4 - |"
                             "Dm  D5 - - C5 | Gm  Bb4 - G4 - | Bbmaj7  F4 - E4 D4 | A7  E4 - - -";
    // Counting stars, in F major.
    constexpr auto Stars = "F  C5 - A4 C5 | C7/E  Bb4 - G4 - | Dm  A4 - F4 A4 | Am  E4 - - - |"
                           "Bb  D5 - Bb4 D5 | F/A  C5 - A4 - | Gm7  Bb4 - A4 G4 | A7  C#5 - - -";
    constexpr auto Yawn = "Bb  D5 - F5 - | C  E5 - - C5 | Dm  D5 - A4 - | A7  G4 - E4 -";
    return PlayTune(4.08f,
        {{.Notes = Humming, .Harp = "02123212"}, {.Notes = Stars, .Lead = Tone::Bell, .Harp = "0.2.1.2."},
            {.Notes = Yawn, .Harp = "0.123.21", .Strings = 0.02f}})
        .DataInHall();
}

Ref<SimpleAudioEventData> MakeMusic(SoundData music, const std::string& name) {
    const auto sound = Make<SimpleAudioEventData>();
    sound->SetName(name);
    sound->Clip = Make<AudioClip>(std::move(music), name);
    sound->Loop = true;
    sound->Volume = 0.38f;
    return sound;
}

Ref<SimpleAudioEventData> MakePromenade(SoundData music) {
    return MakeMusic(std::move(music), "Promenade");
}

Ref<SimpleAudioEventData> MakeWinterWalk(SoundData music) {
    return MakeMusic(std::move(music), "Winter walk");
}

Ref<SimpleAudioEventData> MakeNightWatch(SoundData music) {
    return MakeMusic(std::move(music), "Night watch");
}

}

Music Promenade() {
    return {ComposePromenade, MakePromenade};
}

Music WinterWalk() {
    return {ComposeWinterWalk, MakeWinterWalk};
}

Music NightWatch() {
    return {ComposeNightWatch, MakeNightWatch};
}

}
