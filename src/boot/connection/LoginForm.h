#pragma once

#include "engine/tasks/Task.h"
#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Takes an e-mail address and a password, and shows why they are refused.
class LoginForm final : public Engine::Component {
public:
    enum class ResponseType { Success = 0, Unknown = 1, WrongCredentials = 2, AccountAlreadyExists = 3 };

    Engine::Handle<Onboarding::InputFieldWithError> _emailInput;
    Engine::Handle<Onboarding::InputFieldWithError> _passwordInput;
    Engine::Handle<Tools::TweenButton> _submit;

    const std::string& Email() const { return _emailInput->Text(); }

    const std::string& Password() const { return _passwordInput->Text(); }

    // Whether neither is blank.
    bool IsCredentialsValid() const;

    // What submitting does. The form shows the last handler's answer.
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
