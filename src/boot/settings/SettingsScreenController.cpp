#include "boot/settings/SettingsScreenController.h"

#include "boot/connection/AccountHelper.h"
#include "boot/legal/LegalConstants.h"
#include "boot/onboarding/RegisterAccountPopup.h"
#include "boot/settings/WebPages.h"
#include "engine/device/Links.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

using namespace Engine;
using Connection::AccountHelper;
using Legal::LegalConstants;
using Onboarding::RegisterAccountPopup;
using Utils::ServiceLocator;

SettingsScreenController::SettingsScreenController(
    SettingsScreenView& view, Handle<ScreenFlow::UIEntityBaseConfig> registerAccountPopup)
    : _registerAccountPopup(std::move(registerAccountPopup))
    , _screenManager(ServiceLocator::Get<ScreenFlow::ScreenManager>())
    , _audioService(ServiceLocator::Get<::QLCore::AudioSystem::AudioService>())
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>()) {
    const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    // The player may have left the world while the screen was opening.
    if (!player)
        throw CancelledError();
    BindView(view);
    _model = Make<SettingsScreenModel>(player->Profile(), "");
    view.InitializeLocalSettings(*_model);
    ShowUserEmail().Forget();
}

template <class F>
void SettingsScreenController::ForEachEvent(const F& visit) {
    using Self = SettingsScreenController;
    visit(_view->OnCloseButtonClick(), &Self::OnClose);
    visit(_view->OnRegisterButtonClick(), &Self::OnRegister);
    visit(_view->OnEmailVisibilityButtonClick(), &Self::OnEmailVisibility);
    visit(_view->OnDeleteAccountButtonClick(), &Self::OnDeleteAccount);
    visit(_view->OnLogoutButtonClick(), &Self::OnLogout);
    visit(_view->OnSupportButtonClick(), &Self::OnSupport);
    visit(_view->OnTermsOfServiceButtonClick(), &Self::OnTermsOfService);
    visit(_view->OnPrivacyPolicyButtonClick(), &Self::OnPrivacyPolicy);
    visit(_view->OnMusicVolumeChange(), &Self::OnMusicVolume);
    visit(_view->OnSfxVolumeChange(), &Self::OnSfxVolume);
    visit(_view->OnShowOwnNameToggle(), &Self::OnShowOwnName);
    visit(_view->OnShowOthersNamesToggle(), &Self::OnShowOthersNames);
    visit(_view->OnHighQualityToggle(), &Self::OnHighQuality);
}

void SettingsScreenController::BindView(SettingsScreenView& view) {
    UnbindView();
    _view = view;
    ForEachEvent([this](auto& port, auto handler) { port.Subscribe(this, handler); });
}

void SettingsScreenController::UnbindView() {
    if (_view)
        ForEachEvent([this](auto& port, auto handler) { port.Unsubscribe(this, handler); });
    _view = nullptr;
}

void SettingsScreenController::Dispose() {
    UnbindView();
    _model->SaveSettings();
}

// --- The account ---

Task<> SettingsScreenController::ShowUserEmail() {
    const std::string email = (co_await _connectionController->GetEmail()).value_or("");
    _model->SetEmail(email);
    // The screen may have been closed meanwhile.
    if (_view)
        _view->SetAccountVisibility(email, _model->HideEmail());
}

void SettingsScreenController::OnRegister() {
    _screenManager->SendTrigger(
        _registerAccountPopup, RegisterAccountPopup::Args{{this, &SettingsScreenController::ShowUserEmail}});
}

void SettingsScreenController::OnEmailVisibility() {
    _model->SetHideEmail(!_model->HideEmail());
    _view->SetEmailVisibility(_model->HideEmail());
}

void SettingsScreenController::OnLogout() {
    AccountHelper::ShowSignOutConfirmationPopup([] { AccountHelper::SignOut().Forget(); });
}

// --- Pages ---

void SettingsScreenController::OnDeleteAccount() {
    Part<Links>().OpenWebPage(WebPages::AccountDeletion());
}

void SettingsScreenController::OnSupport() {
    Part<Links>().OpenWebPage(WebPages::Support());
}

void SettingsScreenController::OnTermsOfService() {
    Part<Links>().OpenWebPage(LegalConstants::TERMS_OF_SERVICE_URL());
}

void SettingsScreenController::OnPrivacyPolicy() {
    Part<Links>().OpenWebPage(LegalConstants::PRIVACY_POLICY_URL());
}

// --- Settings ---

void SettingsScreenController::OnMusicVolume(float volume) {
    _model->SetMusicVolume(volume);
    _audioService->VolumeConfiguration().SetBackgroundAudioVolume(volume);
}

void SettingsScreenController::OnSfxVolume(float volume) {
    _model->SetSfxVolume(volume);
    _audioService->VolumeConfiguration().SetAudioEffectsVolume(volume);
}

void SettingsScreenController::OnShowOwnName(bool show) {
    _model->SetShowOwnName(show);
    _view->SetShowOwnName(show);
}

void SettingsScreenController::OnShowOthersNames(bool show) {
    _model->SetShowOthersNames(show);
    _view->SetShowOthersNames(show);
}

void SettingsScreenController::OnHighQuality(bool isHigh) {
    _model->SetHighQuality(isHigh);
    _view->SetHighQuality(isHigh);
}

}
