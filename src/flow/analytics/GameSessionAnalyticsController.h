#pragma once

#include "flow/analytics/GameSessionEvent.h"
#include "flow/analytics/LocationInfo.h"
#include "player/performance/PerformanceManager.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::Helper {

// Measures the player's sessions and sends an event for each. A session lasts from the start or the app's
// return until the next pause.
class GameSessionAnalyticsController final : public Engine::Component {
public:
    Engine::Handle<Performance::PerformanceManager> _performanceManager;
    std::vector<Engine::Handle<LocationInfo>> _locations;

    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using ThemeRef = Engine::Ref<ItemSystem::Theme::PrivateServerThemeItem>;

    void OnThemeChanged(const ThemeRef& theme);
    void OnFpsSample(int fps);

    void OnLocationEntered(Minimap::Locations location) { _currentLocation = location; }

    void OnPauseChanged(bool isPaused);
    void FinishSession();

    // None while the app is paused, and after a return without a connection to a game server.
    Engine::Ref<GameSessionEvent> _currentEvent;
    Minimap::Locations _currentLocation = Minimap::Locations::Lighthouse;
    float _accumulatedTime = 0;
};

}
