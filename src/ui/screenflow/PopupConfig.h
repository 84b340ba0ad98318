#pragma once

#include "ui/screenflow/UIEntityBaseConfig.h"

namespace Quenlow::ScreenFlow {

// What happens to a popup when another one opens over it.
enum class PopupGoingBackgroundBehaviour : int {
    DontHide,
    JustHide, // and comes back when the other one closes
    HideAndDestroy
};

class PopupConfig : public UIEntityBaseConfig {
public:
    PopupGoingBackgroundBehaviour GoingBackgroundBehaviour = PopupGoingBackgroundBehaviour::DontHide;
};

}
