#pragma once

#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::WaitingPopup {

// Lies over the screen while something takes its time.
class WaitingPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Routine Show(ScreenFlow::ScreenArguments) override { return {}; }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }
};

}
