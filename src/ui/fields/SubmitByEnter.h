#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// Lets the Enter key in the last field of a form press the form's button, unless that is disabled or hidden.
// If the form is refused, the field takes the focus again: the letters of a second attempt would otherwise
// select other controls, and a password could end up in a field that shows it.
void SubmitByEnter(InputFieldWithError& lastField, Engine::Handle<Tools::TweenButton> button);

}
