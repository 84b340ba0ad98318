#pragma once

#include "flow/GameController.h"
#include "session/features/RoomChangeFeature.h"

namespace Quenlow::Zimbary::Gameplay::RoomChange {

// Takes the player to another room of his server: loads the room's scene and then joins the room. A service.
class RoomChangeService final : public Engine::Counted, public Engine::IDisposable {
public:
    using SceneByRoomType = std::map<RoomType, AddressableExtras::AddressableScene>;

    RoomChangeService(Engine::Handle<Connection::ConnectionController> connection,
        Engine::Handle<Main::GameController> gameController,
        Engine::Handle<ScreenFlow::ScreenManager> screenManager,
        Engine::Ref<Main::ScreenRegistry> screenRegistry, SceneByRoomType sceneByRoomType);

    // The feature of the current connection. Throws InvalidOperationError without a connection.
    Engine::Ref<RoomChangeFeature> Feature() const;

    // Ends when the player is in the room. If the server refuses, he is disconnected. Throws without any
    // change if the room has no scene or there is no connection.
    Engine::Task<> ChangeRoom(RoomType type);

    void Dispose() override {}

private:
    // Timeout of the server's answer, in seconds of real time.
    static constexpr double ChangeTimeout = 10;

    const Engine::Handle<Connection::ConnectionController> _connection;
    const Engine::Handle<Main::GameController> _gameController;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Ref<Main::ScreenRegistry> _screenRegistry;
    const SceneByRoomType _sceneByRoomType;
};

}
