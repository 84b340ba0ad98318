#pragma once

#include "session/connection/ConnectionController.h"
#include "world/items/GestureItem.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

// Requests the local player's gestures from the game server. The gesture plays when the server answers, for
// the player and everybody in the room. Does nothing without a connection. A service.
class GestureService final : public Engine::Counted {
public:
    explicit GestureService(Engine::Ref<Connection::ConnectionController> connectionController)
        : _connectionController(std::move(connectionController)) {}

    void UseGesture(const GestureItem& gesture);
    void StopGesture();

    // Call this when the server reports the local player's gesture.
    void OnGestureChanged(int gestureId);
    // Call this when the local player's gesture has ended by itself. The server is notified, unless a newer
    // request is pending: the notification would stop that gesture.
    void OnGestureEnded();

private:
    // The time in seconds after which a request counts as unanswered.
    static constexpr double AnswerTimeout = 1;

    // The requested gesture until the server has answered.
    std::optional<int> _requested;
    double _requestTime = 0;
    const Engine::Ref<Connection::ConnectionController> _connectionController;
};

}
