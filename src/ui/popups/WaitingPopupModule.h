#pragma once

#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Main {

// Lays the waiting popup over the screen while something takes its time.
class WaitingPopupModule final : public Engine::Counted {
public:
    WaitingPopupModule(
        Engine::Handle<ScreenFlow::ScreenManager> screenManager, Engine::Ref<ScreenRegistry> screenRegistry)
        : _screenManager(std::move(screenManager))
        , _screenRegistry(std::move(screenRegistry)) {}

    // Ends when the popup is there, or as soon as it is certain that it does not come.
    Engine::Task<> ShowWaitingPopup();

    // Does nothing if the popup is not there.
    void HideWaitingPopup();

private:
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Ref<ScreenRegistry> _screenRegistry;
    Engine::Handle<ScreenFlow::PopupBase> _waitingPopupInstance;
};

}
