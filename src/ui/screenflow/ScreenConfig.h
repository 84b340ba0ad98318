#pragma once

#include "ui/screenflow/UIEntityBaseConfig.h"

namespace Quenlow::ScreenFlow {

// What the back key does on a screen.
enum class BackKeyBehaviour : int {
    NotAllowed,
    ScreenMoveBack,
    CloseFirstPopup // or moves back, if there is no popup
};

// What happens to the open popups when their screen is left.
enum class PopupsBehaviourOnScreenTransition : int {
    PreserveAllOnHide,
    HideFirstThenTransit, // only the popup in front plays its hiding animation
    DestroyAllThenTransit
};

class ScreenConfig : public UIEntityBaseConfig {
public:
    // How the history changes when a screen is triggered over itself.
    enum class HistoryMode : int { Replace, Stack };

    bool AllowPopups = false;
    // Whether a new popup opens over the one in front instead of replacing it.
    bool AllowStackablePopups = false;
    bool CanMoveBackFromHere = false;
    bool CanMoveBackToHere = false;
    HistoryMode SameScreenTransitionMode = HistoryMode::Replace;
    ScreenFlow::BackKeyBehaviour BackKeyBehaviour = ScreenFlow::BackKeyBehaviour::ScreenMoveBack;
    PopupsBehaviourOnScreenTransition PopupBehaviourOnScreenTransition =
        PopupsBehaviourOnScreenTransition::HideFirstThenTransit;
};

}
