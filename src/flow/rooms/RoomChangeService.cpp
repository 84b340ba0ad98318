#include "flow/rooms/RoomChangeService.h"

#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"

namespace Quenlow::Zimbary::Gameplay::RoomChange {

using namespace Engine;

RoomChangeService::RoomChangeService(Handle<Connection::ConnectionController> connection,
    Handle<Main::GameController> gameController, Handle<ScreenFlow::ScreenManager> screenManager,
    Ref<Main::ScreenRegistry> screenRegistry, SceneByRoomType sceneByRoomType)
    : _connection(std::move(connection))
    , _gameController(std::move(gameController))
    , _screenManager(std::move(screenManager))
    , _screenRegistry(std::move(screenRegistry))
    , _sceneByRoomType(std::move(sceneByRoomType)) {}

Ref<RoomChangeFeature> RoomChangeService::Feature() const {
    if (const auto& connection = _connection->Connection())
        return connection->RoomChange;
    throw InvalidOperationError("There is no connection to a game server");
}

Task<> RoomChangeService::ChangeRoom(RoomType type) {
    const auto scene = _sceneByRoomType.find(type);
    if (scene == _sceneByRoomType.end())
        throw KeyNotFoundError(Format("The room {0} has no scene", type));
    const Ref<RoomChangeFeature> feature = Feature();
    // This ends when the server says that the player has left the former room, or that he has joined the
    // next.
    Utils::ServiceLocator::Get<Entities::EntitySystem>()->SetBetweenRooms(true);
    // The server announces no theme for the new room, so the former one is restored.
    co_await _gameController->LoadScene(scene->second, Main::WorldScenes::FormerTheme::Restore);
    const std::exception_ptr failure =
        co_await FailureOf(AttachToken(feature->ChangeRoom(type), CancelledAfter(ChangeTimeout)));
    if (failure) {
        if (_connection->Connection() && _connection->Connection()->RoomChange == feature)
            co_await _connection->Disconnect();
        std::rethrow_exception(failure);
    }
    co_await _gameController->WaitForOwnersTheme();
    _screenManager->SendTrigger(_screenRegistry->MainHud(), {}, ScreenFlow::WhenBusy::Enqueue);
}

}
