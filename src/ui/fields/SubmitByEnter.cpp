#include "ui/fields/SubmitByEnter.h"

#include "engine/ui/ControlSelection.h"
#include "engine/ui/UiEvents.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;

namespace {

// The button that sends a form. If the form is refused, the field takes the focus again.
class FormButton final : public Component {
public:
    Handle<InputFieldWithError> _field;
    Handle<Tools::TweenButton> _button;

    void OnSubmitted(const std::string&) {
        // The edit ends first, as it does by a click on the button.
        _field->_inputField->LeaveFocus();
        if (!_button || !_button->IsOn())
            return;
        if (!_button->IsInteractable()) {
            _state = State::Refused;
            return;
        }
        // The error of an earlier attempt is no answer to this one.
        _field->SetError(false);
        Click(_button->Node());
    }

    void OnSent() { _state = State::Sent; }

    void OnFrame() override {
        // The player has gone on to another control.
        if (Part<UiEvents>().Selected())
            _state = State::Idle;
        if (_state == State::Sent && _field->_errorBorder->IsOn())
            _state = State::Refused;
        if (_state == State::Refused && IsInFront())
            _field->SetFocus();
    }

private:
    enum class State { Idle, Sent, Refused };

    bool IsInFront() const {
        const std::vector<ShownControl> controls = FindControls();
        return std::ranges::find(controls, Handle(&_field->_inputField->Node()), &ShownControl::Node) !=
               controls.end();
    }

    State _state = State::Idle;
};

FormButton& AddButton(InputFieldWithError& field, Handle<Tools::TweenButton> button) {
    auto& sender = field.Node().Add<FormButton>();
    sender._field = field;
    button->OnClick().Subscribe(&sender, &FormButton::OnSent);
    sender._button = std::move(button);
    return sender;
}

}

void FocusIfRefused(InputFieldWithError& field, Handle<Tools::TweenButton> button) {
    AddButton(field, std::move(button));
}

void SubmitByEnter(InputFieldWithError& lastField, Handle<Tools::TweenButton> button) {
    FormButton& sender = AddButton(lastField, std::move(button));
    lastField._inputField->Submitted().Subscribe(&sender, &FormButton::OnSubmitted);
    const auto goOn = [](const std::string&) { Part<ControlSelection>().LeaveTextField({.Key = "tab"}); };
    for (const auto& field :
        lastField.Node().Parent()->GetAllInChildren<InputFieldWithError>(Inactive::Included)) {
        if (field != &lastField)
            field->_inputField->Submitted().Subscribe(&sender, goOn);
    }
}

}
