#include "boot/onboarding/RegisterAccountPopup.h"

#include "engine/tasks/Waits.h"
#include "engine/values/Text.h"
#include "foundation/analytics/events/AccountEvents.h"
#include "foundation/scene/DisabledScope.h"
#include "session/connection/ConnectionController.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;
using namespace Vostra::VXCore::Analytics::DefaultEvents;
using ResponseType = RegisterAccountForm::ResponseType;
using Connection::ConnectionController;
using Utils::ServiceLocator;

namespace {

struct Outcome {
    AccountFailure::Reason Reason;
    ResponseType Response;
};

// The accounts service gives its reasons only as text, so they are recognised by certain words.
Outcome OutcomeOf(const std::string& failure) {
    const std::string message = ToLower(failure);
    if (Contains(message, "registered"))
        return {AccountFailure::Reason::AccountAlreadyExists, ResponseType::AccountAlreadyExists};
    if (Contains(message, "email"))
        return {AccountFailure::Reason::EmailNotValid, ResponseType::InvalidEmail};
    if (Contains(message, "password"))
        return {AccountFailure::Reason::IncorrectPassword, ResponseType::InvalidPassword};
    return {AccountFailure::Reason::Unknown, ResponseType::Unknown};
}

}

void RegisterAccountPopup::OnCreated() {
    _registerForm->OnSubmit().Subscribe(this, &RegisterAccountPopup::OnRegisterAccountClick);
    _closeButton->OnClick().Subscribe(
        [] { ServiceLocator::Get<ScreenFlow::ScreenManager>()->CloseForegroundPopup(); });
}

Routine RegisterAccountPopup::Show(ScreenFlow::ScreenArguments args) {
    _args = args.As<Args>();
    return {};
}

Task<ResponseType> RegisterAccountPopup::OnRegisterAccountClick() {
    const Utils::DisabledScope disabled(*_group);
    Outcome outcome = {AccountFailure::Reason::None, ResponseType::Success};
    try {
        co_await ServiceLocator::Get<ConnectionController>()->RegisterAnonymousAccount(
            _registerForm->Email(), _registerForm->Password());
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        outcome = OutcomeOf(failure.what());
    }
    const bool success = outcome.Response == ResponseType::Success;
    const bool hasSequel = success && _args.OnRegisterAnonymousAccountSuccess;
    const Task<> sequel = hasSequel ? _args.OnRegisterAnonymousAccountSuccess() : CompletedTask();
    Make<LinkCredentialsEvent>(CredentialType::Type::Email, success, outcome.Reason)->Send();
    // Until the sequel has ended, the form stays open and disabled. So the player sees that something is
    // still under way, and doesn't send it again.
    co_await WaitUntil([sequel] { return sequel.IsCompleted(); });
    if (hasSequel && !IsDestroyed())
        ServiceLocator::Get<ScreenFlow::ScreenManager>()->ClosePopup(
            Handle<PopupBase>(this), {}, ScreenFlow::WhenBusy::Enqueue);
    co_return outcome.Response;
}

}
