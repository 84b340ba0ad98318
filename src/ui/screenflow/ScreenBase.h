#pragma once

#include "engine/ui/UiComponent.h"
#include "ui/screenflow/ScreenArguments.h"

namespace Quenlow::ScreenFlow {

// What the back key does while this element is in front.
enum class BackKeyBehaviourOverride : int {
    Inherit, // as configured
    NotAllowed,
    ScreenMoveBack,
    CloseFirstPopup
};

// Base of all screens and popups: the component on the root of the element's template.
class ScreenBase : public Engine::UiComponent {
public:
    ScreenFlow::BackKeyBehaviourOverride BackKeyBehaviourOverride =
        ScreenFlow::BackKeyBehaviourOverride::Inherit;

    // Bring the element in and take it away, with the arguments of the command. They end when the player has
    // seen it.
    virtual Engine::Routine Show(ScreenArguments args) = 0;
    virtual Engine::Routine Hide(ScreenArguments args) = 0;
};

}
