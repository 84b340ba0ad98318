#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// The user's volume settings, stored in the key-value store.
class AudioPrefs {
public:
    AudioPrefs() = delete;

    // Factors from 0 to 1, initially 1. Values outside are clamped.
    static float MusicVolume();
    static void SetMusicVolume(float volume);
    static float SfxVolume();
    static void SetSfxVolume(float volume);
};

}
