#include "player/hand/GestureService.h"

#include "session/features/GestureFeature.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

void GestureService::UseGesture(const GestureItem& gesture) const {
    if (const auto& connection = _connectionController->Connection())
        connection->Gesture->SendUseGesture(gesture);
}

void GestureService::StopGesture() const {
    if (const auto& connection = _connectionController->Connection())
        connection->Gesture->SendStopGesture();
}

}
