/*
 * Reads and writes two volume factors in the key-value store through a pair of shared helpers. No
 * copy is kept here, so each read asks the store.
 */
#include "foundation/settings/AudioPrefs.h"

#include "engine/core/Runtime.h"
#include "engine/device/KeyValueStore.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

namespace {

constexpr auto MUSIC_VOLUME_SETTING_KEY = "MusicVolume";
constexpr auto SFX_VOLUME_SETTING_KEY = "SfxVolume";

float Volume(const char* key) {
    return Engine::Part<Engine::KeyValueStore>().GetFloat(key, 1);
}

void SetVolume(const char* key, float volume) {
    // Clamped on writing, not on reading: 1.5 is stored as 1 and -0.2 as 0.
    Engine::Part<Engine::KeyValueStore>().SetFloat(key, Engine::Clamp01(volume));
}

}

float AudioPrefs::MusicVolume() {
    return Volume(MUSIC_VOLUME_SETTING_KEY);
}

void AudioPrefs::SetMusicVolume(float volume) {
    SetVolume(MUSIC_VOLUME_SETTING_KEY, volume);
}

float AudioPrefs::SfxVolume() {
    return Volume(SFX_VOLUME_SETTING_KEY);
}

void AudioPrefs::SetSfxVolume(float volume) {
    SetVolume(SFX_VOLUME_SETTING_KEY, volume);
}

}
