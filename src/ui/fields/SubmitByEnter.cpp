#include "ui/fields/SubmitByEnter.h"

#include "engine/ui/ControlSelection.h"
#include "engine/ui/UiEvents.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;

namespace {

class EnterKey final : public Component {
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
        _state = State::Sent;
        // The error of an earlier attempt is no answer to this one.
        _field->SetError(false);
        Click(_button->Node());
    }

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

}

void SubmitByEnter(InputFieldWithError& lastField, Handle<Tools::TweenButton> button) {
    auto& key = lastField.Node().Add<EnterKey>();
    key._field = lastField;
    key._button = std::move(button);
    lastField._inputField->Submitted().Subscribe(&key, &EnterKey::OnSubmitted);
    const auto goOn = [](const std::string&) { Part<ControlSelection>().LeaveTextField({.Key = "tab"}); };
    for (const auto& field :
        lastField.Node().Parent()->GetAllInChildren<InputFieldWithError>(Inactive::Included)) {
        if (field != &lastField)
            field->_inputField->Submitted().Subscribe(&key, goOn);
    }
}

}
