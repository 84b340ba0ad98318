#pragma once

#include "engine/core/Event.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::ScreenFlow {

// Base of popups, which open over a screen.
class PopupBase : public ScreenBase {
public:
    // Raised when the popup asks to be closed. The screen manager is subscribed from the end of the popup's
    // Show until the popup is removed.
    Engine::EventPort<void(PopupBase&)>& OnClosePopupRequest() { return _onClosePopupRequest; }

    // The screen over which the popup is open.
    const Engine::Handle<ScreenBase>& ParentScreen() const { return _parentScreen; }

    void SetParentScreen(Engine::Handle<ScreenBase> screen) { _parentScreen = std::move(screen); }

    // Called when another popup opens over this one.
    virtual void OnGoToBackground(ScreenArguments) {}

    // Asks the screen manager to close the popup.
    virtual void ClosePopup() { _onClosePopupRequest.Raise(*this); }

private:
    Engine::Event<void(PopupBase&)> _onClosePopupRequest;
    Engine::Handle<ScreenBase> _parentScreen;
};

}
