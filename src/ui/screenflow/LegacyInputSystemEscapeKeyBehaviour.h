#pragma once

#include "engine/input/Input.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::ScreenFlow {

// Makes Escape the back key of the screen manager on the same object.
class LegacyInputSystemEscapeKeyBehaviour final : public Engine::Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnInput(const Engine::InputEvent& event);

    Engine::Handle<ScreenManager> _screenManager;
    bool _wasPressed = false;
};

}
