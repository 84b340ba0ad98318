#include "boot/connection/ConnectionScreen.h"

#include "assets/AddressableExtensions.h"
#include "audio/AudioServiceExtensions.h"
#include "boot/choosetheme/ChooseThemeController.h"
#include "boot/connection/AccountHelper.h"
#include "boot/connection/LoginPopup.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/KeyValueStore.h"
#include "engine/tasks/FailureOf.h"
#include "foundation/analytics/events/AccountEvents.h"
#include "foundation/device/AndroidUtils.h"
#include "foundation/scene/DisabledScope.h"
#include "session/device/BundleCodePlugin.h"
#include "session/lobby/DirectConnectUriLobby.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using ChooseThemeScreen::ChooseThemeController;
using ScreenFlow::WhenBusy;
using Utils::DisabledScope;
using Utils::ServiceLocator;

void ConnectionScreen::OnStarted() {
    StartAsync().Forget();
}

Task<> ConnectionScreen::StartAsync() {
    _currentLoginFormat = _currentLogin->Text();
    _controller = ServiceLocator::Get<ConnectionController>();
    _lobby = ServiceLocator::Get<ILobby>();
    _screenRegistry = ServiceLocator::Get<Main::ScreenRegistry>();
    _screenManager = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    PlayMusic().Forget();
    _serverInput->SetText(Part<KeyValueStore>().GetText(LAST_CONNECTED_SERVER_PREFS_KEY));
    co_await RefreshUiState();
    // Before, the field was hidden.
    if (!Part<KeyValueStore>().Has(LAST_CONNECTED_SERVER_PREFS_KEY))
        _serverInput->Focus();
    _controller->SessionChanged().Subscribe(this, &ConnectionScreen::OnSessionChanged);
    ConnectButtons();
    _versionNumber->SetText(
        Format("{0} ({1})", _versionLocalizationKey.Localize(Part<DeviceInfo>().AppVersion()),
            Plugins::BundleCodePlugin().Code()));
}

Task<> ConnectionScreen::PlayMusic() {
    const auto queue = ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    const auto music =
        co_await AddressableExtras::AddressableExtensions::Load(*queue, this, _initialMusic, LifeToken());
    Audio::AudioServiceExtensions::ContinueBackgroundMusic(
        *ServiceLocator::Get<QLCore::AudioSystem::AudioService>(), *music.Value());
}

void ConnectionScreen::ConnectButtons() {
    _login->OnClick().Subscribe(this, &ConnectionScreen::OnLoginClick);
    _enterGame->OnClick().Subscribe(this, &ConnectionScreen::OnEnterGameClick);
    _createNewPlayer->OnClick().Subscribe(this, &ConnectionScreen::OnCreateNewPlayerClick);
    _signOut->OnClick().Subscribe(this, &ConnectionScreen::ShowConfirmationPopup);
    _currentPR->OnClick().Subscribe(this, &ConnectionScreen::OnCurrentPRClick);
}

// --- Account and buttons ---

Task<> ConnectionScreen::RefreshUiState() {
    const DisabledScope disabled(*_group);
    const bool isDirect = dynamic_cast<const DirectConnectUriLobby*>(_lobby.Get()) != nullptr;
    _serverInput->Node().SetActive(isDirect);
    _currentPR->Node().SetActive(isDirect);
    co_await ShowSession();
}

Task<> ConnectionScreen::ShowSession() {
    const CancellationToken life = LifeToken();
    Ref<UserSession> session;
    std::string identity;
    // The player may have signed in or out meanwhile.
    do {
        session = _controller->Session();
        identity = session ? co_await FindIdentity() : "";
        life.ThrowIfCancelled();
    } while (session != _controller->Session());
    SetUiState(static_cast<bool>(session), identity);
}

Task<std::string> ConnectionScreen::FindIdentity() {
    try {
        co_return (co_await _controller->GetEmail()).value_or("");
    } catch (...) {
        Log::Exception(std::current_exception());
        co_return "";
    }
}

void ConnectionScreen::SetUiState(bool isLoggedIn, const std::string& identity) {
    _signOut->Node().SetActive(isLoggedIn && !identity.empty());
    _enterGame->Node().SetActive(isLoggedIn);
    _login->Node().SetActive(!isLoggedIn || Utils::AndroidUtils::IsAndroidPC());
    _createNewPlayer->Node().SetActive(!isLoggedIn);
    _currentLogin->Node().SetActive(isLoggedIn);
    if (isLoggedIn)
        _currentLogin->SetText(Format(_currentLoginFormat,
            identity.empty() ? Localization::LocalizationKey("ConnectionAnonymous", "Anonymous").Localize()
                             : identity));
}

void ConnectionScreen::OnSessionChanged(const Ref<UserSession>&) {
    ShowSession().Forget();
}

// --- Into the game ---

void ConnectionScreen::ChooseWorld(bool isOnboarding) {
    const DisabledScope disabled(*_group);
    UpdateLobbyUri();
    TriggerThemeScreen(isOnboarding);
}

void ConnectionScreen::TriggerThemeScreen(bool isOnboarding) {
    _screenManager->SendTrigger(_screenRegistry->GetScreenConfig(CHOOSE_THEME_SCREEN_KEY),
        ChooseThemeController::CreateArgs(isOnboarding), WhenBusy::Enqueue);
}

void ConnectionScreen::OnLoginClick() {
    // A guest who signs in to another account can't come back to his own.
    if (_controller->Session() && _controller->UserLoginType() != ConnectionController::LoginType::Email)
        AccountHelper::ShowSignOutConfirmationPopup({this, &ConnectionScreen::OpenLogin});
    else
        OpenLogin();
}

void ConnectionScreen::OpenLogin() {
    UpdateLobbyUri();
    const auto closeQuestion = [screens = _screenManager, question = _screenManager->CurrentPopupInstance()](
                                   const auto&) { screens->ClosePopup(question, {}, WhenBusy::Enqueue); };
    _screenManager->SendTrigger(_screenRegistry->Login(),
        LoginPopup::Args{{this, &ConnectionScreen::AllocateAndConnectPlayer}, LoginPopup::Type::SignIn},
        WhenBusy::Drop, closeQuestion);
}

Task<> ConnectionScreen::AllocateAndConnectPlayer() {
    TriggerThemeScreen(false);
    return CompletedTask();
}

void ConnectionScreen::OnCurrentPRClick() {
    _serverInput->SetText(_loginPRStorage->CurrentPR);
}

void ConnectionScreen::UpdateLobbyUri() {
    auto* const lobby = dynamic_cast<DirectConnectUriLobby*>(_lobby.Get());
    if (!lobby)
        return;
    lobby->SetTarget(_serverInput->Text());
    Part<KeyValueStore>().SetText(LAST_CONNECTED_SERVER_PREFS_KEY, _serverInput->Text());
}

// --- Signing out ---

void ConnectionScreen::ShowConfirmationPopup() {
    AccountHelper::ShowSignOutConfirmationPopup({this, [this] { SignOutConfirmation().Forget(); }});
}

Task<> ConnectionScreen::SignOutConfirmation() {
    co_await SignOut();
    _screenManager->CloseForegroundPopup();
}

Task<> ConnectionScreen::SignOut() {
    const DisabledScope disabled(*_group);
    const std::exception_ptr failure = co_await FailureOf(_controller->SignOut());
    if (!failure)
        Make<Vostra::VXCore::Analytics::DefaultEvents::SignOutEvent>()->Send();
    co_await RefreshUiState();
    if (failure)
        std::rethrow_exception(failure);
}

}
