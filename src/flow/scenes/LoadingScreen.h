#pragma once

#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::Loading {

// Covers the world while its scenes change.
class LoadingScreen final : public ScreenFlow::ScreenBase {
public:
    Engine::Routine Show(ScreenFlow::ScreenArguments) override { return {}; }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }
};

}
