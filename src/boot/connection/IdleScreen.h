#pragma once

#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Shows nothing of its own.
class IdleScreen final : public ScreenFlow::ScreenBase {
public:
    Engine::Routine Show(ScreenFlow::ScreenArguments) override { return {}; }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }
};

}
