#include "boot/connection/LoginForm.h"

#include "localization/LocalizationKey.h"
#include "ui/fields/SubmitByEnter.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using Localization::LocalizationKey;

namespace {

std::string MessageFor(LoginForm::ResponseType response) {
    switch (response) {
    case LoginForm::ResponseType::WrongCredentials:
        return LocalizationKey("WrongCredentials", "Email or password are incorrect or doesn't exists")
            .Localize();
    case LoginForm::ResponseType::AccountAlreadyExists:
        return LocalizationKey("AccountAlreadyExists", "Account already exists").Localize();
    default:
        return LocalizationKey("UnknownError", "Unknown Error!").Localize();
    }
}

}

void LoginForm::OnStarted() {
    _emailInput->OnValueChanged().Subscribe(this, &LoginForm::OnCredentialsChanged);
    _passwordInput->OnValueChanged().Subscribe(this, &LoginForm::OnCredentialsChanged);
    _submit->OnClick().Subscribe(this, [this] { OnSubmitClicked().Forget(); });
    _submit->SetInteractable(false);
    Onboarding::SubmitByEnter(*_passwordInput, _submit);
    _emailInput->SetFocusAtOpening();
}

bool LoginForm::IsCredentialsValid() const {
    return !IsBlank(Email()) && !IsBlank(Password());
}

void LoginForm::OnCredentialsChanged(const std::string&) {
    SetErrorView(false);
    _submit->SetInteractable(IsCredentialsValid());
}

Task<> LoginForm::OnSubmitClicked() {
    ResponseType response = ResponseType::Success;
    for (const Task<ResponseType>& answer : _onSubmit.Raise())
        response = co_await answer;
    // The back key closes the popup even while it waits.
    if (!IsDestroyed())
        HandleResponseError(response);
}

void LoginForm::HandleResponseError(ResponseType response) {
    SetErrorView(response != ResponseType::Success);
    if (response != ResponseType::Success)
        _emailInput->SetErrorMessage(MessageFor(response));
}

void LoginForm::SetErrorView(bool status) {
    _emailInput->SetError(status);
    _passwordInput->SetError(status);
}

}
