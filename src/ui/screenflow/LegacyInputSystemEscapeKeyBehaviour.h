#pragma once

#include "engine/input/Input.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::ScreenFlow {

// Lets the Escape key be the back key of the screen manager beside it.
class LegacyInputSystemEscapeKeyBehaviour final : public Engine::Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnInput(const Engine::InputEvent& event);

    Engine::Handle<ScreenManager> _screenManager;
    bool _hasGoneDown = false;
};

}
