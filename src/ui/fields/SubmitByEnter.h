#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// Lets the Enter key in the last field of a form press the form's button, unless that is disabled or hidden.
// If the form is refused, the field takes the focus again, also after a click. In the other fields with the
// same parent, Enter goes to the next one. So the focus stays in the form: without it, the letters of a
// password would select other controls, and the rest could end up in a field that shows it.
void SubmitByEnter(InputFieldWithError& lastField, Engine::Handle<Tools::TweenButton> button);

// Lets the field take the focus again if what this button sends is refused, so that the player can correct it
// at once.
void FocusIfRefused(InputFieldWithError& field, Engine::Handle<Tools::TweenButton> button);

}
