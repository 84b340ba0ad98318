#pragma once

#include "session/connection/ConnectionController.h"
#include "world/items/GestureItem.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

// Asks the game server for the local player's gestures. He makes them once it answers, like everybody else in
// the room. Without a connection nothing happens. A service.
class GestureService final : public Engine::Counted {
public:
    explicit GestureService(Engine::Ref<Connection::ConnectionController> connectionController)
        : _connectionController(std::move(connectionController)) {}

    void UseGesture(const GestureItem& gesture);
    void StopGesture();

    // The server has told the local player's gesture.
    void OnGestureChanged(int gestureId);
    // The local player's gesture has ended by itself. The others hear of it, unless he has asked for another
    // one meanwhile, which the news would end.
    void OnGestureEnded();

private:
    // In seconds.
    static constexpr double LongestAnswer = 1;

    // What the player has asked for, until the server answers.
    std::optional<int> _requested;
    double _requestTime = 0;
    const Engine::Ref<Connection::ConnectionController> _connectionController;
};

}
