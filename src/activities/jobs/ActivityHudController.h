#pragma once

#include "engine/ui/UiText.h"
#include "player/activities/ActivityJourneyTracker.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::UI {

// The clock of the shift: counts down the time that is paid, and tells of each minute's pay. The player's own
// time at work passes only while this is on.
class ActivityHudController final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _timer;
    // Shown once nothing more is paid.
    Engine::Handle<Engine::SceneNode> _completedState;
    // Switched on for each paid minute; it goes by itself.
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
