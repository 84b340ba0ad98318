#include "ui/fields/SubmitByEnter.h"

#include "engine/ui/Controls.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;

void SubmitByEnter(const InputFieldWithError& lastField, Handle<Tools::TweenButton> button) {
    const Handle<TextField> field = lastField._inputField;
    field->Submitted().Subscribe(field.Get(), [field, button](const std::string&) {
        // The edit ends first, as it does by a click on the button.
        field->LeaveFocus();
        if (button && button->IsOn() && button->IsInteractable())
            Click(button->Node());
    });
}

}
