#pragma once

#include "assets/AddressableAsset.h"
#include "audio/events/AAudioEventData.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/TextField.h"
#include "foundation/settings/LoginPRStorage.h"
#include "localization/LocalizationKey.h"
#include "session/connection/ConnectionController.h"
#include "session/lobby/ILobby.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// The first screen, to which the game also returns when the player has left the world. Here he enters with
// his account, creates one, or signs in or out. Developers may also enter a server's address.
class ConnectionScreen final : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<Engine::CanvasGroup> _group;
    Engine::Handle<Engine::TextField> _serverInput;
    Engine::Handle<Tools::TweenButton> _currentPR;
    Engine::Handle<Utils::PrefsHandlers::LoginPRStorage> _loginPRStorage;
    // Its text has a placeholder for the account's name.
    Engine::Handle<Engine::UiText> _currentLogin;
    Engine::Handle<Tools::TweenButton> _enterGame;
    Engine::Handle<Tools::TweenButton> _signOut;
    Engine::Handle<Tools::TweenButton> _createNewPlayer;
    Engine::Handle<Tools::TweenButton> _login;
    AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::AAudioEventData> _initialMusic;
    Engine::Handle<Engine::UiText> _versionNumber;
    // Has a placeholder for the version.
    Localization::LocalizationKey _versionLocalizationKey;

    Engine::Routine Show(ScreenFlow::ScreenArguments) override { return {}; }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnStarted() override;

private:
    static constexpr const char* LAST_CONNECTED_SERVER_PREFS_KEY =
        "ConnectionScreen.LastConnectedServerAddress";
    static constexpr const char* CHOOSE_THEME_SCREEN_KEY = "ChooseThemeScreen";

    Engine::Task<> StartAsync();
    Engine::Task<> PlayMusic();
    void ConnectButtons();

    Engine::Task<> RefreshUiState();
    // Shows the signed-in account, and the buttons that apply to it.
    Engine::Task<> ShowSession();
    Engine::Task<std::string> FindIdentity();
    void SetUiState(bool isLoggedIn, const std::string& identity);
    void OnSessionChanged(const Engine::Ref<UserSession>& session);

    void OnEnterGameClick() { ChooseWorld(false); }

    void OnCreateNewPlayerClick() { ChooseWorld(true); }

    void OnLoginClick();
    void OpenLogin();
    void OnCurrentPRClick();
    void ChooseWorld(bool isOnboarding);
    Engine::Task<> AllocateAndConnectPlayer();
    void UpdateLobbyUri();

    void ShowConfirmationPopup();
    Engine::Task<> SignOutConfirmation();
    Engine::Task<> SignOut();

    void TriggerThemeScreen(bool isOnboarding);

    std::string _currentLoginFormat;
    Engine::Handle<ConnectionController> _controller;
    Engine::Ref<ILobby> _lobby;
    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Engine::Handle<Main::ScreenRegistry> _screenRegistry;
};

}
