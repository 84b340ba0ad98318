#include "flow/analytics/GameSessionAnalyticsController.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "flow/GameController.h"
#include "foundation/services/ServiceLocator.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::Helper {

using namespace Engine;
using Utils::ServiceLocator;

void GameSessionAnalyticsController::OnStarted() {
    _currentEvent = Make<GameSessionEvent>();
    if (const auto game = ServiceLocator::TryGet<Main::GameController>())
        game->ThemeChangedEvent().Subscribe(this, &GameSessionAnalyticsController::OnThemeChanged);
    for (const auto& location : _locations)
        location->UpdateLocation().Subscribe(this, &GameSessionAnalyticsController::OnLocationEntered);
    _performanceManager->FPSSampleCallback().Subscribe(this, &GameSessionAnalyticsController::OnFpsSample);
    Runtime::Current().PauseChanged().Subscribe(this, &GameSessionAnalyticsController::OnPauseChanged);
}

void GameSessionAnalyticsController::OnFrame() {
    if (_accumulatedTime < 1) {
        _accumulatedTime += Clock::FrameDuration();
        return;
    }
    _accumulatedTime = 0;
    if (_currentEvent)
        _currentEvent->UpdateLocationsHistogram(_currentLocation);
}

void GameSessionAnalyticsController::OnThemeChanged(const ThemeRef& theme) {
    if (_currentEvent)
        _currentEvent->UpdateServerThemeId(theme ? theme->Id() : 0);
}

void GameSessionAnalyticsController::OnFpsSample(int fps) {
    if (_currentEvent)
        _currentEvent->UpdateFPSHistogram(fps);
}

void GameSessionAnalyticsController::OnPauseChanged(bool isPaused) {
    if (isPaused) {
        FinishSession();
        return;
    }
    const auto controller = ServiceLocator::TryGet<Connection::ConnectionController>();
    _currentEvent = controller && controller->Connection() ? Make<GameSessionEvent>() : nullptr;
}

void GameSessionAnalyticsController::OnDestroyed() {
    FinishSession();
}

void GameSessionAnalyticsController::FinishSession() {
    const Ref<GameSessionEvent> event = std::exchange(_currentEvent, nullptr);
    if (!event)
        return;
    try {
        event->Finish();
        event->SendImmediate();
    } catch (const std::exception&) {
        // This session's figures are lost; the next session has its own.
    }
}

}
