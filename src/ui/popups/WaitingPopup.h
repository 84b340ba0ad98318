#pragma once

#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::WaitingPopup {

// Covers the screen while the player has to wait.
class WaitingPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Routine Show(ScreenFlow::ScreenArguments) override { return {}; }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }
};

}
