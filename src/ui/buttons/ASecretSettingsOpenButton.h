#pragma once

#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

// A hidden button that opens a tool for developers. Its routine runs only while the button is held.
class ASecretSettingsOpenButton : public Engine::UiComponent,
                                  public Engine::IPointerDownHandler,
                                  public Engine::IPointerUpHandler,
                                  public Engine::IPointerExitHandler {
public:
    void OnPointerDown(Engine::PointerEvent&) override { StartRoutine(ExecuteOnPressStart()); }

    void OnPointerUp(Engine::PointerEvent&) override { StopAllRoutines(); }

    void OnPointerExit(Engine::PointerEvent&) override { StopAllRoutines(); }

protected:
    virtual Engine::Routine ExecuteOnPressStart() = 0;
};

}
