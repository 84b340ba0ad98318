#include "player/hand/GestureService.h"

#include "engine/core/Clock.h"
#include "session/features/GestureFeature.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

void GestureService::UseGesture(const GestureItem& gesture) {
    _requested = gesture.Id();
    _requestTime = Engine::Clock::RealTime();
    if (const auto& connection = _connectionController->Connection())
        connection->Gesture->SendUseGesture(gesture);
}

void GestureService::StopGesture() {
    _requested.reset();
    if (const auto& connection = _connectionController->Connection())
        connection->Gesture->SendStopGesture();
}

void GestureService::OnGestureChanged(int gestureId) {
    if (_requested == gestureId)
        _requested.reset();
}

void GestureService::OnGestureEnded() {
    if (!_requested || Engine::Clock::RealTime() - _requestTime > AnswerTimeout)
        StopGesture();
}

}
