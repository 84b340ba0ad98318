#pragma once

#include "avatar/screens/AvatarAppearance.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/values/Text.h"
#include "session/connection/ConnectionController.h"
#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// The last step of a new player: takes his nickname and creates his profile on the game server from it and
// his avatar. A player with an anonymous account may register first. The server checks the nickname.
class ChooseNicknameOnboardingPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Handle<Tools::TweenButton> _registerAccount;
    Engine::Handle<Tools::TweenButton> _playAsGuest;
    Engine::Handle<Tools::TweenButton> _play;
    Engine::Handle<Tools::TweenButton> _backButton;
    Engine::Handle<InputFieldWithError> _nickname;
    Engine::Handle<Engine::CanvasGroup> _inputGroup;
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> _registerAccountPopup;

    // Its argument is an AvatarAppearance.
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnStarted() override;

private:
    // Without blanks at its ends, which keyboards of phones add: friends could not find such a name.
    std::string Nickname() const { return Engine::Trim(_nickname->Text()); }

    void OnNicknameChanged(const std::string&) { _nickname->SetError(false); }

    Engine::Task<> OnRegisterAccount();
    Engine::Task<bool> ValidateNickname(std::string nickname);
    void EndOnboardingFromGuest();
    // The form is none if the player has closed it.
    Engine::Task<> EndOnboardingFromRegistering(Engine::Handle<ScreenFlow::ScreenBase> form);
    Engine::Task<> EndOnboarding();
    Engine::Task<> CreateInitialProfile();
    void RefreshButtons();
    void ShowRefusal(const std::string& refusal);

    Avatar::Screens::AvatarAppearance _appearance;
    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Engine::Handle<Main::ScreenRegistry> _screenRegistry;
    Connection::ConnectionController::ConnectionRef _connection;
};

}
