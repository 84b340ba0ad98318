#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Text.h"
#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// A form for a new e-mail address and password, each entered twice. It shows what is wrong with them. The
// server checks what is allowed.
class RegisterAccountForm final : public Engine::Component {
public:
    enum class ResponseType {
        Success = 0,
        Unknown = 1,
        InvalidEmail = 2,
        InvalidPassword = 3,
        AccountAlreadyExists = 4
    };

    Engine::Handle<InputFieldWithError> _emailInput;
    Engine::Handle<InputFieldWithError> _passwordInput;
    Engine::Handle<Tools::TweenButton> _submit;
    Engine::Handle<InputFieldWithError> _confirmEmail;
    Engine::Handle<InputFieldWithError> _confirmPassword;

    // Without blanks at its ends, which keyboards of phones add.
    std::string Email() const { return Engine::Trim(_emailInput->Text()); }

    const std::string& Password() const { return _passwordInput->Text(); }

    bool IsMatchingEmail() const { return Email() == Engine::Trim(_confirmEmail->Text()); }

    bool IsMatchingPassword() const { return Password() == _confirmPassword->Text(); }

    // Whether nothing is blank and both confirmations match.
    bool IsCredentialsValid() const;

    // Raised when the form is submitted. The form shows the last handler's response.
    Engine::EventPort<Engine::Task<ResponseType>()>& OnSubmit() { return _onSubmit; }

    void OnStarted() override;

private:
    void OnCredentialsChanged(const std::string&);
    void OnEmailEdited(const std::string&);
    void OnEmailConfirmed(const std::string&);
    void OnPasswordEdited(const std::string&);
    void OnPasswordConfirmed(const std::string&);
    Engine::Task<> OnSubmitClicked();
    void HandleResponseError(ResponseType response);

    Engine::Event<Engine::Task<ResponseType>()> _onSubmit;
};

}
