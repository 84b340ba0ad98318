#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Text.h"
#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// A form for an e-mail address and a password, which shows why they were refused.
class LoginForm final : public Engine::Component {
public:
    enum class ResponseType { Success = 0, Unknown = 1, WrongCredentials = 2, AccountAlreadyExists = 3 };

    Engine::Handle<Onboarding::InputFieldWithError> _emailInput;
    Engine::Handle<Onboarding::InputFieldWithError> _passwordInput;
    Engine::Handle<Tools::TweenButton> _submit;

    // Without blanks at its ends, which keyboards of phones add.
    std::string Email() const { return Engine::Trim(_emailInput->Text()); }

    const std::string& Password() const { return _passwordInput->Text(); }

    // Whether both fields are filled in.
    bool IsCredentialsValid() const;

    // Raised when the form is submitted. The form shows the last handler's response.
    Engine::EventPort<Engine::Task<ResponseType>()>& OnSubmit() { return _onSubmit; }

    void OnStarted() override;

private:
    Engine::Task<> OnSubmitClicked();
    void OnCredentialsChanged(const std::string&);
    void HandleResponseError(ResponseType response);
    void SetErrorView(bool status);

    Engine::Event<Engine::Task<ResponseType>()> _onSubmit;
};

}
