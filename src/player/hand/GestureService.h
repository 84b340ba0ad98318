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

    void UseGesture(const GestureItem& gesture) const;
    void StopGesture() const;

private:
    const Engine::Ref<Connection::ConnectionController> _connectionController;
};

}
