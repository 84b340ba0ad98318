#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// How loud the user wants it. Kept in the key-value store.
class AudioPrefs {
public:
    AudioPrefs() = delete;

    // Factors from 0 to 1; what lies outside is clamped. 1 at first.
    static float MusicVolume();
    static void SetMusicVolume(float volume);
    static float SfxVolume();
    static void SetSfxVolume(float volume);
};

}
