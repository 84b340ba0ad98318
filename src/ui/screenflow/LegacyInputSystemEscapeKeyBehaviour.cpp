#include "ui/screenflow/LegacyInputSystemEscapeKeyBehaviour.h"

namespace Quenlow::ScreenFlow {

using namespace Engine;

void LegacyInputSystemEscapeKeyBehaviour::OnCreated() {
    _screenManager = Get<ScreenManager>();
    Part<Input>().Applied().Subscribe(this, &LegacyInputSystemEscapeKeyBehaviour::OnInput);
}

void LegacyInputSystemEscapeKeyBehaviour::OnInput(const InputEvent& event) {
    if (event.Control == &Part<Input>().At("<Keyboard>/escape") && event.Control->IsPressed() &&
        !event.IsRepeat)
        _hasGoneDown = IsOn();
}

void LegacyInputSystemEscapeKeyBehaviour::OnFrame() {
    if (std::exchange(_hasGoneDown, false))
        _screenManager->ProcessBackKey();
}

}
