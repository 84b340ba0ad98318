#pragma once

#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Main {

// Shows the waiting popup while the player has to wait.
class WaitingPopupModule final : public Engine::Counted {
public:
    WaitingPopupModule(
        Engine::Handle<ScreenFlow::ScreenManager> screenManager, Engine::Ref<ScreenRegistry> screenRegistry)
        : _screenManager(std::move(screenManager))
        , _screenRegistry(std::move(screenRegistry)) {}

    // The task completes when the popup is shown, or when it could not be opened.
    Engine::Task<> ShowWaitingPopup();

    // Does nothing if the popup is not shown.
    void HideWaitingPopup();

private:
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Ref<ScreenRegistry> _screenRegistry;
    Engine::Handle<ScreenFlow::PopupBase> _waitingPopupInstance;
};

}
