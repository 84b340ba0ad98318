#include "player/hand/GestureService.h"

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
