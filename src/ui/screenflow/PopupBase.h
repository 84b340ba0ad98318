#pragma once

#include "engine/core/Event.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::ScreenFlow {

// Base of the elements that open over a screen.
class PopupBase : public ScreenBase {
public:
    // The manager hears it from the end of the popup's Show on, until the popup has gone.
    Engine::EventPort<void(PopupBase&)>& OnClosePopupRequest() { return _onClosePopupRequest; }

    // The screen that it lies over.
    const Engine::Handle<ScreenBase>& ParentScreen() const { return _parentScreen; }

    void SetParentScreen(Engine::Handle<ScreenBase> screen) { _parentScreen = std::move(screen); }

    // Another popup opens over this one.
    virtual void OnGoToBackground(ScreenArguments) {}

    // Asks to be closed.
    virtual void ClosePopup() { _onClosePopupRequest.Raise(*this); }

private:
    Engine::Event<void(PopupBase&)> _onClosePopupRequest;
    Engine::Handle<ScreenBase> _parentScreen;
};

}
