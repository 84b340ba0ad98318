#pragma once

#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

// The data that the settings screen shows.
class ISettingsScreenModel {
public:
    virtual ~ISettingsScreenModel() = default;
    virtual bool HideEmail() const = 0;
    virtual float MusicVolume() const = 0;
    virtual float SfxVolume() const = 0;
    // Empty if the player has no e-mail address.
    virtual const std::string& Email() const = 0;
    virtual bool ShowOwnName() const = 0;
    virtual bool ShowOthersNames() const = 0;
    virtual bool HighQuality() const = 0;
    virtual const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const = 0;
};

// The settings while the player changes them. SaveSettings() stores them.
class SettingsScreenModel final : public Engine::Counted, public ISettingsScreenModel {
public:
    SettingsScreenModel(Engine::Ref<ProfileSystem::IUserProfile> profile, std::string email)
        : _email(std::move(email))
        , _profile(std::move(profile)) {
        LoadSettings();
    }

    void LoadSettings();
    // Also notifies the listeners of the name and quality settings, even if these have not changed.
    void SaveSettings() const;

    bool HideEmail() const override { return _hideEmail; }

    void SetHideEmail(bool isHidden) { _hideEmail = isHidden; }

    float MusicVolume() const override { return _musicVolume; }

    void SetMusicVolume(float volume) { _musicVolume = volume; }

    float SfxVolume() const override { return _sfxVolume; }

    void SetSfxVolume(float volume) { _sfxVolume = volume; }

    const std::string& Email() const override { return _email; }

    void SetEmail(std::string email) { _email = std::move(email); }

    bool ShowOwnName() const override { return _showOwnName; }

    void SetShowOwnName(bool show) { _showOwnName = show; }

    bool ShowOthersNames() const override { return _showOthersNames; }

    void SetShowOthersNames(bool show) { _showOthersNames = show; }

    bool HighQuality() const override { return _highQuality; }

    void SetHighQuality(bool isHigh) { _highQuality = isHigh; }

    const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const override { return _profile; }

    void SetProfile(Engine::Ref<ProfileSystem::IUserProfile> profile) { _profile = std::move(profile); }

private:
    bool _hideEmail = true;
    float _musicVolume = 1;
    float _sfxVolume = 1;
    std::string _email;
    bool _showOwnName = false;
    bool _showOthersNames = true;
    bool _highQuality = true;
    Engine::Ref<ProfileSystem::IUserProfile> _profile;
};

}
