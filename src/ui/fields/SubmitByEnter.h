#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// Lets the Enter key in the last field of a form press the form's button, unless that is disabled or hidden.
void SubmitByEnter(const InputFieldWithError& lastField, Engine::Handle<Tools::TweenButton> button);

}
