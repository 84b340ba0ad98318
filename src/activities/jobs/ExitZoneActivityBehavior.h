#pragma once

#include "engine/core/Callback.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Asks the player for confirmation before he leaves a paid job.
class ExitZoneActivityBehavior {
public:
    ExitZoneActivityBehavior() = delete;

    static constexpr const char* END_ACTIVITY_SCREEN_KEY = "EndActivityScreen";

    using AsyncAction = Engine::Callback<Engine::Task<>()>;

    // Runs `accepted` if the player is not in a paid shift or confirms that he wants to end it, otherwise
    // `rejected`. Either may be none. Ends when the callback has ended.
    static Engine::Task<> ExitWithConfirmation(AsyncAction accepted, AsyncAction rejected);
};

}
