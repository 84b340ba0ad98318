#include "boot/onboarding/ChooseNicknameOnboardingPopup.h"

#include "boot/connection/AccountHelper.h"
#include "boot/onboarding/RegisterAccountPopup.h"
#include "foundation/scene/DisabledScope.h"
#include "session/features/ProfileFeature.h"
#include "ui/fields/SubmitByEnter.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;
using Connection::ConnectionController;
using ScreenFlow::WhenBusy;
using Utils::DisabledScope;
using Utils::ServiceLocator;

Routine ChooseNicknameOnboardingPopup::Show(ScreenFlow::ScreenArguments args) {
    _appearance = args.As<Avatar::Screens::AvatarAppearance>();
    return {};
}

void ChooseNicknameOnboardingPopup::OnStarted() {
    _nickname->OnValueChanged().Subscribe(this, &ChooseNicknameOnboardingPopup::OnNicknameChanged);
    _playAsGuest->OnClick().Subscribe(this, &ChooseNicknameOnboardingPopup::EndOnboardingFromGuest);
    _play->OnClick().Subscribe(this, &ChooseNicknameOnboardingPopup::EndOnboardingFromGuest);
    // Only one of the two buttons is visible, so Enter submits the name once.
    SubmitByEnter(*_nickname, _playAsGuest);
    SubmitByEnter(*_nickname, _play);
    FocusIfRefused(*_nickname, _registerAccount);
    _registerAccount->OnClick().Subscribe(this, [this] { OnRegisterAccount().Forget(); });
    _backButton->OnClick().Subscribe(this, [this] { _screenManager->CloseForegroundPopup(); });
    _screenRegistry = ServiceLocator::Get<Main::ScreenRegistry>();
    _screenManager = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    _connection = ServiceLocator::Get<ConnectionController>()->Connection();
    RefreshButtons();
    _nickname->SetFocusAtOpening();
}

void ChooseNicknameOnboardingPopup::RefreshButtons() {
    const bool isAnonymous = Connection::AccountHelper::IsAnonymous();
    _playAsGuest->Node().SetActive(isAnonymous);
    _registerAccount->Node().SetActive(isAnonymous);
    _play->Node().SetActive(!isAnonymous);
}

// --- Registering first ---

Task<> ChooseNicknameOnboardingPopup::OnRegisterAccount() {
    const DisabledScope disabled(*_inputGroup);
    if (!co_await ValidateNickname(Nickname()) || IsDestroyed())
        co_return;
    // The form that this registration is sent from. The player may close it and open another one.
    const auto form = std::make_shared<Handle<ScreenFlow::ScreenBase>>();
    const auto onRegistered = [this, form] { return EndOnboardingFromRegistering(*form); };
    _screenManager->SendTrigger(_registerAccountPopup, RegisterAccountPopup::Args{{this, onRegistered}},
        WhenBusy::Drop, [form](const Handle<ScreenFlow::ScreenBase>& shown) { *form = shown; });
}

Task<bool> ChooseNicknameOnboardingPopup::ValidateNickname(std::string nickname) {
    const std::string refusal = co_await _connection->Profile->CheckIsValidNickname(nickname);
    if (!refusal.empty() && !IsDestroyed())
        ShowRefusal(refusal);
    co_return refusal.empty();
}

// --- The end ---

void ChooseNicknameOnboardingPopup::EndOnboardingFromGuest() {
    EndOnboarding().Forget();
}

Task<> ChooseNicknameOnboardingPopup::EndOnboardingFromRegistering(Handle<ScreenFlow::ScreenBase> form) {
    if (IsDestroyed())
        co_return;
    // Whoever has closed the form meanwhile goes on by himself. He may be changing his nickname.
    if (form)
        co_await EndOnboarding();
    else
        RefreshButtons();
}

Task<> ChooseNicknameOnboardingPopup::EndOnboarding() {
    const DisabledScope disabled(*_inputGroup);
    std::string failure;
    try {
        co_await CreateInitialProfile();
        // Building the HUD takes a while. Until the popup is gone, its buttons stay disabled.
        co_await _screenManager->Show(_screenRegistry->Loading(), {}, WhenBusy::Enqueue);
        _screenManager->SendTrigger(_screenRegistry->MainHud(), {}, WhenBusy::Enqueue);
        co_return;
    } catch (const CancelledError&) {
        // The connection has ended. GameController tells the player.
        co_return;
    } catch (const std::exception& error) {
        failure = error.what();
    }
    if (IsDestroyed())
        co_return;
    ShowRefusal(failure);
    // He may be registered by now.
    RefreshButtons();
}

Task<> ChooseNicknameOnboardingPopup::CreateInitialProfile() {
    return _connection->Profile->CreateInitialProfile(_appearance.Dna, _appearance.EquippedItems, Nickname());
}

// The server's answer is a localization key.
void ChooseNicknameOnboardingPopup::ShowRefusal(const std::string& refusal) {
    _nickname->SetErrorMessage(Localization::LocalizationKey(refusal, refusal).Localize());
}

}
