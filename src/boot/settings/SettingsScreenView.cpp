#include "boot/settings/SettingsScreenView.h"

#include "boot/settings/SettingsScreenController.h"
#include "engine/device/DeviceInfo.h"
#include "engine/values/Text.h"
#include "localization/LocalizationSystem.h"
#include "session/device/BundleCodePlugin.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

using namespace Engine;
using ScreenFlow::ScreenArguments;

void SettingsScreenView::OnStarted() {
    SubscribeToggle(_showOwnNameToggle, _onShowOwnNameToggle);
    SubscribeToggle(_showOthersNamesToggle, _onShowOthersNamesToggle);
    SubscribeToggle(_highQualityToggle, _onHighQualityToggle);
}

void SettingsScreenView::SubscribeToggle(const Button& toggle, const ToggleEvent& event) {
    toggle->OnClick().Subscribe(this, [toggle, &event] { event.Raise(!toggle->Selected()); });
}

Routine SettingsScreenView::Show(ScreenArguments) {
    SetController(Make<SettingsScreenController>(*this, _registerAccountPopup));
    // Disabled until it is known whether the player has an e-mail address.
    _registerButton->SetInteractable(false);
    co_return;
}

void SettingsScreenView::InitializeLocalSettings(const ISettingsScreenModel& model) {
    _playerName->SetText(model.Profile()->Nickname());
    _tag->SetText("#" + model.Profile()->NicknameHash());
    _version->SetText(_versionKey.Localize(Part<DeviceInfo>().AppVersion()) + "(" +
                      Plugins::BundleCodePlugin().Code() + ")");
    _playerPortrait->LoadPlayerThumb(*model.Profile());
    SetMusicVolume(model.MusicVolume());
    SetSfxVolume(model.SfxVolume());
    SetShowOwnName(model.ShowOwnName());
    SetShowOthersNames(model.ShowOthersNames());
    SetHighQuality(model.HighQuality());
}

void SettingsScreenView::SetAccountVisibility(const std::string& email, bool hideEmail) {
    const bool hasEmail = !IsBlank(email);
    _registerButton->SetInteractable(true);
    _accountConnectionGroup->SetActive(!hasEmail);
    _accountInfoLine->SetActive(hasEmail);
    _deleteAccountButton->Node().SetActive(hasEmail);
    _emailField->SetText(email);
    SetEmailVisibility(hideEmail);
}

void SettingsScreenView::SetEmailVisibility(bool hideEmail) {
    _emailField->SetContent(hideEmail ? TextContent::Masked : TextContent::Standard);
    _emailVisibilityButton->SetSelected(!hideEmail);
}

}
