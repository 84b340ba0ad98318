#include "boot/settings/SettingsScreenModel.h"

#include "foundation/settings/AudioPrefs.h"
#include "foundation/settings/NamingPrefs.h"
#include "foundation/settings/QualitySettingsPrefs.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

using namespace Utils::PrefsHandlers;

void SettingsScreenModel::LoadSettings() {
    _musicVolume = AudioPrefs::MusicVolume();
    _sfxVolume = AudioPrefs::SfxVolume();
    _showOwnName = NamingPrefs::ShowOwnName();
    _showOthersNames = NamingPrefs::ShowOthersNames();
    _highQuality = QualitySettingsPrefs::HighQuality();
    _hideEmail = true;
}

void SettingsScreenModel::SaveSettings() const {
    AudioPrefs::SetMusicVolume(_musicVolume);
    AudioPrefs::SetSfxVolume(_sfxVolume);
    NamingPrefs::SetShowOwnName(_showOwnName);
    NamingPrefs::SetShowOthersNames(_showOthersNames);
    QualitySettingsPrefs::SetHighQuality(_highQuality);
}

}
