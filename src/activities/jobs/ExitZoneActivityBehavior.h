#pragma once

#include "engine/core/Callback.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Keeps the player from leaving a paid job unasked.
class ExitZoneActivityBehavior {
public:
    ExitZoneActivityBehavior() = delete;

    static constexpr const char* END_ACTIVITY_SCREEN_KEY = "EndActivityScreen";

    using AsyncAction = Engine::Callback<Engine::Task<>()>;

    // Runs the first callback if the player may go: he is not being paid, or has said that he wants to. Else
    // it runs the second one. Ends with the callback, which may be none.
    static Engine::Task<> ExitWithConfirmation(AsyncAction accepted, AsyncAction rejected);
};

}
