#pragma once

#include "engine/ui/Button.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::ScreenFlow {

enum class ScreenFlowTriggerMode : int { Trigger, MoveBack, ClosePopup };

// Sends a command when the button on the same object is clicked. Subclasses provide the screen manager.
class UIScreenFlowTrigger : public Engine::Component {
public:
    ScreenFlowTriggerMode Mode = ScreenFlowTriggerMode::Trigger;
    // The screen or popup to trigger.
    Engine::Handle<UIEntityBaseConfig> UiEntity;
    bool Enqueue = false;

    virtual Engine::Handle<ScreenFlow::ScreenManager> ScreenManager() const = 0;

    void ProcessTrigger();

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Handle<Engine::Button> _button;
};

}
