#include "boot/onboarding/RegisterAccountForm.h"

#include "localization/LocalizationKey.h"
#include "ui/fields/SubmitByEnter.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;
using Localization::LocalizationKey;

namespace {

struct Message {
    const char* Key;
    const char* Fallback;
};

constexpr Message UNKNOWN_ERROR_MESSAGE = {"UnknownError", "Unknown error"};
constexpr Message INVALID_EMAIL_ERROR_MESSAGE = {"InvalidEmail", "Invalid email"};
constexpr Message INVALID_PASSWORD_ERROR_MESSAGE = {"InvalidPassword", "Invalid password"};
constexpr Message ACCOUNT_ALREADY_EXISTS_ERROR_MESSAGE = {"AccountAlreadyExists", "Account already exists"};
constexpr Message EMAIL_MISMATCH = {"EmailMismatch", "Emails didn't match!"};
constexpr Message PASSWORD_MISMATCH = {"PasswordMismatch", "Passwords didn't match!"};

void Show(InputFieldWithError& field, const Message& message) {
    field.SetErrorMessage(LocalizationKey(message.Key, message.Fallback).Localize());
}

}

void RegisterAccountForm::OnStarted() {
    for (const auto& field : {_emailInput, _passwordInput, _confirmEmail, _confirmPassword})
        field->OnValueChanged().Subscribe(this, &RegisterAccountForm::OnCredentialsChanged);
    _emailInput->OnEndEdit().Subscribe(this, &RegisterAccountForm::OnEmailEdited);
    _confirmEmail->OnEndEdit().Subscribe(this, &RegisterAccountForm::OnEmailConfirmed);
    _passwordInput->OnEndEdit().Subscribe(this, &RegisterAccountForm::OnPasswordEdited);
    _confirmPassword->OnEndEdit().Subscribe(this, &RegisterAccountForm::OnPasswordConfirmed);
    _submit->OnClick().Subscribe(this, [this] { OnSubmitClicked().Forget(); });
    _submit->SetInteractable(false);
    SubmitByEnter(*_confirmPassword, _submit);
    _emailInput->SetFocusAtOpening();
}

bool RegisterAccountForm::IsCredentialsValid() const {
    return !IsBlank(Email()) && !IsBlank(Password()) && IsMatchingEmail() && IsMatchingPassword();
}

void RegisterAccountForm::OnCredentialsChanged(const std::string&) {
    _submit->SetInteractable(IsCredentialsValid());
}

// An empty confirmation shows no mismatch yet.
void RegisterAccountForm::OnEmailEdited(const std::string&) {
    _emailInput->SetError(false);
    Show(*_confirmEmail, EMAIL_MISMATCH);
    _confirmEmail->SetError(!_confirmEmail->Text().empty() && !IsMatchingEmail());
}

void RegisterAccountForm::OnEmailConfirmed(const std::string&) {
    Show(*_confirmEmail, EMAIL_MISMATCH);
    _confirmEmail->SetError(!IsMatchingEmail());
}

void RegisterAccountForm::OnPasswordEdited(const std::string&) {
    _passwordInput->SetError(false);
    Show(*_confirmPassword, PASSWORD_MISMATCH);
    _confirmPassword->SetError(!_confirmPassword->Text().empty() && !IsMatchingPassword());
}

void RegisterAccountForm::OnPasswordConfirmed(const std::string&) {
    _passwordInput->SetError(false);
    Show(*_confirmPassword, PASSWORD_MISMATCH);
    _confirmPassword->SetError(!IsMatchingPassword());
}

Task<> RegisterAccountForm::OnSubmitClicked() {
    ResponseType response = ResponseType::Success;
    for (const Task<ResponseType>& answer : _onSubmit.Raise())
        response = co_await answer;
    // The back key closes the popup even while it waits.
    if (!IsDestroyed())
        HandleResponseError(response);
}

void RegisterAccountForm::HandleResponseError(ResponseType response) {
    const auto showAll = [this](bool status) {
        for (const auto& field : {_emailInput, _passwordInput, _confirmEmail, _confirmPassword})
            field->SetError(status);
    };
    switch (response) {
    case ResponseType::Success:
        showAll(false);
        break;
    case ResponseType::InvalidEmail:
        _emailInput->SetError(true);
        Show(*_confirmEmail, INVALID_EMAIL_ERROR_MESSAGE);
        break;
    case ResponseType::InvalidPassword:
        _passwordInput->SetError(true);
        Show(*_confirmPassword, INVALID_PASSWORD_ERROR_MESSAGE);
        break;
    case ResponseType::AccountAlreadyExists:
        _emailInput->SetError(true);
        Show(*_confirmEmail, ACCOUNT_ALREADY_EXISTS_ERROR_MESSAGE);
        break;
    default:
        showAll(true);
        _confirmPassword->SetErrorMessage("");
        Show(*_confirmEmail, UNKNOWN_ERROR_MESSAGE);
    }
}

}
