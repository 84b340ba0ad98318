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

    // Shows the element, with the arguments of the command. The routine ends when its animation has ended.
    virtual Engine::Routine Show(ScreenArguments args) = 0;
    // Hides the element, with the arguments of the command. The routine ends when its animation has ended.
    virtual Engine::Routine Hide(ScreenArguments args) = 0;
};

}
