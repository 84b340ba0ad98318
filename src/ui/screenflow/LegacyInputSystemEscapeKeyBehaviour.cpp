#include "ui/screenflow/LegacyInputSystemEscapeKeyBehaviour.h"

namespace Quenlow::ScreenFlow {

using namespace Engine;

void LegacyInputSystemEscapeKeyBehaviour::OnCreated() {
    _screenManager = Get<ScreenManager>();
    Part<Input>().Applied().Subscribe(this, &LegacyInputSystemEscapeKeyBehaviour::OnInput);
}

void LegacyInputSystemEscapeKeyBehaviour::OnInput(const InputEvent& event) {
    auto& input = Part<Input>();
    // While the player types, Escape only ends the text input, which the text field does itself.
    if (event.Control == &input.At("<Keyboard>/escape") && event.Control->IsPressed() && !event.IsRepeat)
        _wasPressed = IsOn() && !input.IsTextWanted();
}

void LegacyInputSystemEscapeKeyBehaviour::OnFrame() {
    if (std::exchange(_wasPressed, false))
        _screenManager->ProcessBackKey();
}

}
