/*
 * Shows the waiting popup through the screen manager's queue and keeps its handle, so that hiding
 * can name exactly that popup.
 */
#include "ui/popups/WaitingPopupModule.h"

namespace Quenlow::Zimbary::Gameplay::Main {

using namespace Engine;
using namespace ScreenFlow;

Task<> WaitingPopupModule::ShowWaitingPopup() {
    if (_waitingPopupInstance) {
        HideWaitingPopup();
        co_await NextFrame();
    }
    const Handle<ScreenBase> shown =
        co_await _screenManager->Show(_screenRegistry->Waiting(), {}, WhenBusy::Enqueue);
    _waitingPopupInstance = shown.As<PopupBase>();
}

void WaitingPopupModule::HideWaitingPopup() {
    // The handle is emptied at once, so a later call cannot name this popup again.
    _screenManager->ClosePopup(std::exchange(_waitingPopupInstance, {}), {}, WhenBusy::Enqueue);
}

}
