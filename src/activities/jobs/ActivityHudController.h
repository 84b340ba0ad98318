#pragma once

#include "engine/ui/UiText.h"
#include "player/activities/ActivityJourneyTracker.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::UI {

// Counts down the paid time of the shift, and shows each minute's pay.
class ActivityHudController final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _timer;
    // Shown once the paid time is over.
    Engine::Handle<Engine::SceneNode> _completedState;
    // Activated for each paid minute. It deactivates itself.
    Engine::Handle<Engine::SceneNode> _earningNotification;
    Engine::Handle<Engine::UiText> _earningText;

    void OnEnabled() override;

private:
    Engine::Routine CountDown();
    void ShowRemainingTime() const;

    Engine::Ref<JourneyTracker::ActivityJourneyTracker> _tracker;
    int _shownEarnings = 0;
};

}
