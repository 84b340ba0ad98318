#pragma once

#include "engine/ui/Button.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::ScreenFlow {

enum class ScreenFlowTriggerMode : int { Trigger, MoveBack, ClosePopup };

// Sends a command when the button beside it is clicked. Subclasses know the manager.
class UIScreenFlowTrigger : public Engine::Component {
public:
    ScreenFlowTriggerMode Mode = ScreenFlowTriggerMode::Trigger;
    // What to trigger.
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
