#include "content/sounds/Tunes.h"

#include "content/sounds/Band.h"
#include "content/sounds/Sounds.h"

namespace Content {

using namespace Engine;
using Tone = Synthesizer::Tone;

SoundData ComposeWaltz() {
    constexpr auto Turns = "F  F5 - C5 | F  A4 - C5 | Bb  D5 - F5 | C  E5 D5 C5 |"
                           "Gm  D5 - Bb4 | C  C5 - G4 | C7  Bb4 A4 G4 | F  F4 - -";
    constexpr auto Partners = "Dm  A4 - D5 | Gm  Bb4 - D5 | C7  C5 - Bb4 | F  A4 - - |"
                              "Dm  F5 - D5 | Gm  G5 - Bb4 | G7  F5 E5 D5 | C7  E5 - C5";
    return PlayTune(
        1.26f, {{.Notes = Turns, .Lead = Tone::Bell, .Guitar = ".xx"}, {.Notes = Partners, .Guitar = ".xx"}})
        .Data();
}

SoundData ComposeSamba() {
    constexpr auto Beach = "Cmaj7  G5 - E5 - - D5 - E5 | Cmaj7  . . . B4 - C5 D5 - |"
                           "Dm7  F5 - D5 - - C5 - D5 | G7  . . . A4 - B4 C5 - |"
                           "Em7  E5 - - D5 - B4 - - | A7b9  C#5 - - E5 - G5 - - |"
                           "Dm7  F5 - E5 - D5 - C5 - | G7  B4 - - D5 - - - -";
    constexpr auto Sunset = "Fmaj7  A5 - G5 - - E5 - - | Fm6  . . . F5 - Ab5 G5 - |"
                            "Em7  G5 - E5 - - D5 - - | A7b9  . . . C#5 - E5 G5 - |"
                            "Dm7  F5 - - E5 - D5 - - | G7  B4 - D5 - F5 - A5 - |"
                            "Cmaj7  G5 - - - - - - E5 | G7  D5 - - - . . . .";
    constexpr auto Rhythm = "x..x..x...x..x..";
    return PlayTune(1.84f, {{.Notes = Beach, .Bass = "1..15..5", .Guitar = Rhythm},
                               {.Notes = Sunset, .Bass = "1..15..5", .Guitar = Rhythm, .Drums = "xxxxxxxx"}})
        .Data();
}

SoundData ComposeLullaby() {
    constexpr auto Cradle = "G  D5 - - B4 - - G4 - | Em  B4 - - - A4 - G4 - |"
                            "C  C5 - - B4 - - A4 - | D  A4 - - - - - - - |"
                            "G  D5 - - E5 - - F#5 - | Em  G5 - - - F#5 - E5 - |"
                            "Am  E5 - D5 - C5 - A4 - | G  G4 - - - - - - -";
    constexpr auto Dream = "C  E5 - G5 E5 | G/B  D5 - B4 - | Am  C5 - E5 C5 | D7  A4 - F#4 - |"
                           "Em  G4 - B4 - | C  E5 - D5 C5 | Am  C5 B4 A4 - | D7  A4 - - -";
    return PlayTune(3.12f, {{.Notes = Cradle, .Lead = Tone::Bell, .Harp = ".012321."},
                               {.Notes = Dream, .Harp = "0.2.1.2.", .Strings = 0.02f}})
        .Data();
}

SoundData ComposeSundayDrive() {
    constexpr auto Road = "A  E5 - C#5 E5 - F#5 E5 - | D  D5 - D5 C#5 - B4 A4 - |"
                          "A  E5 - C#5 E5 - A5 F#5 - | E  E5 - - - B4 C#5 D5 D#5 |"
                          "F#m  E5 - C#5 A4 - C#5 E5 - | D  F#5 - E5 D5 - C#5 D5 - |"
                          "Bm  D5 - C#5 B4 - A4 G#4 - | A  A4 - - - - - - -";
    constexpr auto Hills = "D  F#5 - F#5 E5 - D5 - - | A/C#  E5 - C#5 - A4 - - - |"
                           "Bm  D5 - D5 C#5 - B4 - - | F#m  C#5 - - - A4 - - - |"
                           "D  F#5 - A5 F#5 - E5 D5 - | A/C#  C#5 - E5 - A5 - - - |"
                           "Bm7  F#5 - E5 D5 - C#5 B4 - | E7  E5 - - - D5 C#5 B4 -";
    constexpr auto Drums = "o.x.oxx.";
    return PlayTune(
        1.76f, {{.Notes = Road, .Bass = "1515", .Guitar = "..xx..xx", .Drums = Drums},
                   {.Notes = Hills, .Lead = Tone::Pluck, .Bass = "1515", .Harp = "02123212", .Drums = Drums}})
        .Data();
}

SoundData ComposeNightRide() {
    constexpr auto Lights = "Em  B4 - - - - - D5 B4 | C  C5 - - - B4 - G4 - |"
                            "G  B4 - - - - - A4 G4 | D  F#4 - A4 - D5 - - - |"
                            "Em  E5 - - - - - D5 B4 | C  G5 - - - F#5 - E5 - |"
                            "Am  E5 - D5 - C5 - B4 - | B  B4 - - - - - - -";
    constexpr auto Tunnel = "G  D5 - B4 D5 | D/F#  A4 - - - | C  E5 - C5 E5 | G/B  B4 - - - |"
                            "Am  C5 D5 E5 - | Em  G5 - E5 - | C  E5 D5 C5 B4 | B7  A4 - F#4 -";
    return PlayTune(2.08f,
        {{.Notes = Lights, .Lead = Tone::Pluck, .Bass = "11.111.1", .Harp = "01230123", .Drums = "oxox"},
            {.Notes = Tunnel, .Bass = "1...1...", .Harp = "01230123", .Drums = "o..."}})
        .Data();
}

Ref<SimpleAudioEventData> MakeTune(SoundData music) {
    const auto sound = Make<SimpleAudioEventData>();
    sound->SetName("Tune");
    sound->Clip = Make<AudioClip>(std::move(music), "Tune");
    sound->Loop = true;
    sound->Volume = 0.7f;
    MakeSpatial(*sound, 5, 18);
    return sound;
}

void BuildGramophone(SimpleAudioEventData& sound) {
    sound.SetName("Gramophone");
    sound.Clip = Make<AudioClip>(ComposeWaltz(), "Gramophone");
    sound.Loop = true;
    sound.Volume = 0.8f;
    MakeSpatial(sound, 2.5f, 9);
}

}
