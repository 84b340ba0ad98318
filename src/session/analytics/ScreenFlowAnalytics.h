/*
 * Listens to a ScreenManager and turns each change of screen into a ScreenFlowEvent that is sent
 * at once. The listener is registered with a bare this, so unregister before the component goes
 * away.
 */
#pragma once

#include "ui/screenflow/ScreenManager.h"
#include "world/analytics/ScreenFlowEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::Helper {

// Sends an event for each screen and popup that the player sees.
class ScreenFlowAnalytics final : public Engine::Component {
public:
    void RegisterToListenScreenChanged(Engine::Handle<ScreenFlow::ScreenManager> screenManager) {
        // Kept for unregistering. Registering with a second manager replaces it, so unregister
        // from the first one before.
        _screenManager = std::move(screenManager);
        _screenManager->RegisterToScreenChanged({this, &ScreenFlowAnalytics::OnScreenChanged});
    }

    void UnregisterToListenScreenChanged() {
        // Without an earlier registration there is nothing to undo.
        if (_screenManager)
            _screenManager->UnregisterToScreenChanged({this, &ScreenFlowAnalytics::OnScreenChanged});
    }

private:
    void OnScreenChanged(const std::string& screenName) {
        Engine::Make<GameAnalyticsEvent::ScreenFlowEvent>(screenName)->Send();
    }

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
};

}
