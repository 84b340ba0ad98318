#include "ui/buttons/TweenToggle.h"

namespace Quenlow::Zimbary::Gameplay::UI {

void TweenToggle::OnCreated() {
    _button = Get<Tools::TweenButton>();
    _button->OnClick().Subscribe(this, &TweenToggle::ToggleSelection);
}

void TweenToggle::SetToggle(bool selected, bool ignoreEvents) {
    _semaphore = !ignoreEvents;
    SetSelected(selected);
    _semaphore = true;
}

void TweenToggle::ResetToggle() {
    _button->SetSelected(false);
}

void TweenToggle::SetSelected(bool selected) {
    _selected.SetValue(selected);
    // A subscriber may have set another value.
    _button->SetSelected(Selected());
}

}
