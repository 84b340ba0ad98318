/*
 * Turns a click on the object's button into one screen manager command, chosen by Mode and sent
 * without arguments or callbacks.
 */
#include "ui/screenflow/UIScreenFlowTrigger.h"

namespace Quenlow::ScreenFlow {

using namespace Engine;

void UIScreenFlowTrigger::OnStarted() {
    _button = Get<Button>();
    if (_button)
        _button->Clicked().Subscribe(this, &UIScreenFlowTrigger::ProcessTrigger);
}

void UIScreenFlowTrigger::OnDestroyed() {
    if (_button)
        _button->Clicked().Unsubscribe(this, &UIScreenFlowTrigger::ProcessTrigger);
}

void UIScreenFlowTrigger::ProcessTrigger() {
    const Handle<ScreenFlow::ScreenManager> manager = ScreenManager();
    if (!manager)
        return;
    // With Drop, a click made while another command is being executed is lost.
    const WhenBusy whenBusy = Enqueue ? WhenBusy::Enqueue : WhenBusy::Drop;
    switch (Mode) {
    case ScreenFlowTriggerMode::Trigger:
        return manager->SendTrigger(UiEntity, {}, whenBusy);
    case ScreenFlowTriggerMode::MoveBack:
        return manager->MoveBack({}, whenBusy);
    case ScreenFlowTriggerMode::ClosePopup:
        return manager->CloseForegroundPopup({}, whenBusy);
    }
    // Each case returns, so only a Mode outside the enumeration gets here.
    throw ArgumentOutOfRangeError("Mode");
}

}
