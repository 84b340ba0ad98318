#pragma once

#include "avatar/portraits/PlayerThumbnail.h"
#include "boot/settings/SettingsScreenModel.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/AControlledScreen.h"
#include "ui/screenflow/UIEntityBaseConfig.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

// The settings screen, with the player's account, sound, names and quality. It shows the settings and raises
// events; SettingsScreenController acts on them.
class SettingsScreenView final : public ScreenFlow::AControlledScreen {
public:
    using Button = Engine::Handle<Tools::TweenButton>;
    template <class... Arguments>
    using Port = Engine::EventPort<void(Arguments...)>;

    Button _closeButton;
    // Contains the register button. Visible for players without an e-mail address.
    Engine::Handle<Engine::SceneNode> _accountConnectionGroup;
    Button _registerButton;
    // Contains the e-mail address. Visible for all other players.
    Engine::Handle<Engine::SceneNode> _accountInfoLine;
    Engine::Handle<Engine::TextField> _emailField;
    Button _emailVisibilityButton;
    Engine::Handle<Engine::UiText> _playerName;
    Engine::Handle<Engine::UiText> _tag;
    Engine::Handle<PlayerThumbGenerator::PlayerThumbnail> _playerPortrait;
    Button _deleteAccountButton;
    Button _logoutButton;
    Engine::Handle<Engine::Slider> _musicSlider;
    Engine::Handle<Engine::Slider> _sfxSlider;
    Button _showOwnNameToggle;
    Button _showOthersNamesToggle;
    Button _highQualityToggle;
    Button _supportButton;
    Button _termsOfServiceButton;
    Button _privacyPolicyButton;
    Engine::Handle<Engine::UiText> _version;
    // Has a placeholder for the version.
    Localization::LocalizationKey _versionKey;
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> _registerAccountPopup;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    // --- Display ---

    void InitializeLocalSettings(const ISettingsScreenModel& model);
    void SetAccountVisibility(const std::string& email, bool hideEmail);
    void SetEmailVisibility(bool hideEmail);

    void SetMusicVolume(float volume) { _musicSlider->SetValue(volume, Engine::Notify::Nobody); }

    void SetSfxVolume(float volume) { _sfxSlider->SetValue(volume, Engine::Notify::Nobody); }

    void SetShowOwnName(bool show) { _showOwnNameToggle->SetSelected(show); }

    void SetShowOthersNames(bool show) { _showOthersNamesToggle->SetSelected(show); }

    void SetHighQuality(bool isHigh) { _highQualityToggle->SetSelected(isHigh); }

    // --- Events ---

    Port<>& OnCloseButtonClick() { return _closeButton->OnClick(); }

    Port<>& OnRegisterButtonClick() { return _registerButton->OnClick(); }

    Port<>& OnEmailVisibilityButtonClick() { return _emailVisibilityButton->OnClick(); }

    Port<>& OnDeleteAccountButtonClick() { return _deleteAccountButton->OnClick(); }

    Port<>& OnLogoutButtonClick() { return _logoutButton->OnClick(); }

    Port<>& OnSupportButtonClick() { return _supportButton->OnClick(); }

    Port<>& OnTermsOfServiceButtonClick() { return _termsOfServiceButton->OnClick(); }

    Port<>& OnPrivacyPolicyButtonClick() { return _privacyPolicyButton->OnClick(); }

    Port<float>& OnMusicVolumeChange() { return _musicSlider->Changed(); }

    Port<float>& OnSfxVolumeChange() { return _sfxSlider->Changed(); }

    // --- Events with the requested value ---

    Port<bool>& OnShowOwnNameToggle() { return _onShowOwnNameToggle; }

    Port<bool>& OnShowOthersNamesToggle() { return _onShowOthersNamesToggle; }

    Port<bool>& OnHighQualityToggle() { return _onHighQualityToggle; }

    void OnStarted() override;

private:
    using ToggleEvent = Engine::Event<void(bool)>;

    void SubscribeToggle(const Button& toggle, const ToggleEvent& event);

    ToggleEvent _onShowOwnNameToggle;
    ToggleEvent _onShowOthersNamesToggle;
    ToggleEvent _onHighQualityToggle;
};

}
