#include "boot/connection/ResetPasswordPopup.h"

#include "engine/values/Text.h"
#include "session/connection/ConnectionController.h"
#include "ui/fields/SubmitByEnter.h"
#include "ui/popups/GenericPopup.h"
#include "ui/popups/ScreenManagerExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using namespace ScreenFlow;
using Localization::LocalizationKey;
using Utils::ServiceLocator;
using Utils::Extensions::ScreenManagerExtensions;

namespace {

constexpr const char* PASSWORD_RESET_TITLE = "ResetPasswordPopupTitle";
constexpr const char* PASSWORD_RESET_BODY = "ResetPasswordPopupBody";
constexpr const char* PASSWORD_RESET_BUTTON = "ResetPasswordPopupButton";

}

void ResetPasswordPopup::OnCreated() {
    _screenManager = ServiceLocator::Get<ScreenManager>();
    _screenRegistry = ServiceLocator::Get<Main::ScreenRegistry>();
    _closeButton->OnClick().Subscribe(this, [this] { _screenManager->CloseForegroundPopup(); });
    _sendButton->OnClick().Subscribe(this, [this] { ResetPassword().Forget(); });
    Onboarding::SubmitByEnter(*_emailInput, _sendButton);
}

Routine ResetPasswordPopup::Show(ScreenArguments args) {
    if (const auto* email = args.TryAs<std::string>())
        _emailInput->SetText(*email);
    _emailInput->SetFocusAtOpening();
    co_await NextFrame();
}

Routine ResetPasswordPopup::Hide(ScreenArguments) {
    co_await NextFrame();
}

Task<> ResetPasswordPopup::ResetPassword() {
    // The button can be pressed again until the waiting popup covers it.
    if (_screenManager->IsTransiting())
        co_return;
    const auto waiting =
        ScreenManagerExtensions::ShowControlledPopup(_screenManager, _screenRegistry->Waiting());
    try {
        co_await ServiceLocator::Get<ConnectionController>()->ResetPassword(Trim(_emailInput->Text()));
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
    }
    // The waiting popup is closed first: it would stay open if the player closed the message without its
    // button.
    (co_await waiting)->Dispose();
    ShowResetEmailSent();
}

void ResetPasswordPopup::ShowResetEmailSent() {
    const UI::GenericPopup::Args args(LocalizationKey(PASSWORD_RESET_TITLE, "Reset Title").Localize(),
        LocalizationKey(PASSWORD_RESET_BODY, "Reset Body").Localize(),
        {LocalizationKey(PASSWORD_RESET_BUTTON, "Ok").Localize(), {this, &ResetPasswordPopup::CloseAll}});
    _screenManager->SendTrigger(_screenRegistry->Generic(), args, WhenBusy::Enqueue);
}

void ResetPasswordPopup::CloseAll() {
    _screenManager->ClosePopup(Handle(this), {}, WhenBusy::Enqueue);
    _screenManager->CloseForegroundPopup({}, WhenBusy::Enqueue);
}

}
