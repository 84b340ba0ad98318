#include "boot/connection/LoginPopup.h"

#include "engine/values/Text.h"
#include "foundation/analytics/events/AccountEvents.h"
#include "foundation/scene/DisabledScope.h"
#include "session/connection/AccountStrategies.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using namespace Vostra::VXCore::Analytics::DefaultEvents;
using ResponseType = LoginForm::ResponseType;
using Utils::ServiceLocator;

namespace {

void SendLinkEvent(bool success, AccountFailure::Reason reason) {
    Make<LinkCredentialsEvent>(CredentialType::Type::Email, success, reason)->Send();
}

// The accounts service gives its reasons only as text, so they are recognised by certain words.
ResponseType ResponseTo(const std::string& failure) {
    const std::string message = ToLower(failure);
    if (Contains(message, "registered")) {
        SendLinkEvent(false, AccountFailure::Reason::AccountAlreadyExists);
        return ResponseType::AccountAlreadyExists;
    }
    if (Contains(message, "email") || Contains(message, "password") || Contains(message, "unauthorized"))
        return ResponseType::WrongCredentials;
    return ResponseType::Unknown;
}

}

Routine LoginPopup::Show(ScreenFlow::ScreenArguments args) {
    _args = args.As<Args>();
    return {};
}

void LoginPopup::OnStarted() {
    _screenManager = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    _signInForm->OnSubmit().Subscribe(this, &LoginPopup::OnSignInClick);
    _back->OnClick().Subscribe(this, &LoginPopup::OnBackClicked);
    _resetPassword->OnClick().Subscribe(this, &LoginPopup::OnResetPassword);
}

Task<ResponseType> LoginPopup::OnSignInClick() {
    const Utils::DisabledScope disabled(*_group);
    std::string failure;
    try {
        co_await Submit();
        co_return ResponseType::Success;
    } catch (const std::exception& error) {
        failure = error.what();
    }
    Log::Error(failure);
    co_return ResponseTo(failure);
}

Task<> LoginPopup::Submit() {
    const auto controller = ServiceLocator::Get<ConnectionController>();
    const std::string email = _signInForm->Email();
    const std::string password = _signInForm->Password();
    if (_args.Type == Type::Register) {
        co_await controller->AddCredential(email, password);
    } else {
        const auto strategy = Make<EmailPasswordStrategy>(CONNECTION_ORIGIN, email, password);
        co_await (controller->Session() ? controller->SwitchAccount(strategy) : controller->SignIn(strategy));
    }
    if (_args.SignInSuccessfulCallback)
        co_await _args.SignInSuccessfulCallback();
    if (_args.Type == Type::Register)
        SendLinkEvent(true, AccountFailure::Reason::None);
}

void LoginPopup::OnBackClicked() {
    _screenManager->CloseForegroundPopup();
}

void LoginPopup::OnResetPassword() {
    _screenManager->SendTrigger(_resetPasswordPopup, _signInForm->Email());
}

}
