#pragma once

#include "flow/GameController.h"
#include "session/features/RoomChangeFeature.h"

namespace Quenlow::Zimbary::Gameplay::RoomChange {

// Takes the player to another room of his server: to its scene first, and then to those who are there. A
// service.
class RoomChangeService final : public Engine::Counted, public Engine::IDisposable {
public:
    using SceneByRoomType = std::map<RoomType, AddressableExtras::AddressableScene>;

    RoomChangeService(Engine::Handle<Connection::ConnectionController> connection,
        Engine::Handle<Main::GameController> gameController,
        Engine::Handle<ScreenFlow::ScreenManager> screenManager,
        Engine::Ref<Main::ScreenRegistry> screenRegistry, SceneByRoomType sceneByRoomType);

    // Of the connection of the moment. Throws InvalidOperationError if there is none.
    Engine::Ref<RoomChangeFeature> Feature() const;

    // Ends when the player is there. Whoever is not let in loses the connection; a room without a scene or a
    // call without a connection changes nothing.
    Engine::Task<> ChangeRoom(RoomType type);

    void Dispose() override {}

private:
    // In seconds of real time.
    static constexpr double LongestChange = 10;

    const Engine::Handle<Connection::ConnectionController> _connection;
    const Engine::Handle<Main::GameController> _gameController;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Ref<Main::ScreenRegistry> _screenRegistry;
    const SceneByRoomType _sceneByRoomType;
};

}
