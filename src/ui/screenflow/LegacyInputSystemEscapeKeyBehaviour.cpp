#include "ui/screenflow/LegacyInputSystemEscapeKeyBehaviour.h"

namespace Quenlow::ScreenFlow {

using namespace Engine;

void LegacyInputSystemEscapeKeyBehaviour::OnCreated() {
    _screenManager = Get<ScreenManager>();
    Part<Input>().Applied().Subscribe(this, &LegacyInputSystemEscapeKeyBehaviour::OnInput);
}

void LegacyInputSystemEscapeKeyBehaviour::OnInput(const InputEvent& event) {
    auto& input = Part<Input>();
    // While the player types, the key ends only that: the text field sees to it.
    if (event.Control == &input.At("<Keyboard>/escape") && event.Control->IsPressed() && !event.IsRepeat)
        _hasGoneDown = IsOn() && !input.IsTextWanted();
}

void LegacyInputSystemEscapeKeyBehaviour::OnFrame() {
    if (std::exchange(_hasGoneDown, false))
        _screenManager->ProcessBackKey();
}

}
