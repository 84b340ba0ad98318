#pragma once

#include "boot/steps/Initializer.h"
#include "flow/rooms/RoomChangeService.h"
#include "player/players/PlayerService.h"
#include "things/houses/HouseService.h"
#include "ui/input/InputManager.h"

// Start-up steps for the flow between screens, scenes and rooms.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Shows the first screen.
class GameControllerInitializer final
    : public ServiceInitializer<Main::GameController, ScreenFlow::ScreenManager,
          Connection::ConnectionController, Player::PlayerService, House::HouseService,
          Vehicle::VehicleService, CameraSystem::CameraService, Entities::EntitySystem,
          AddressableExtras::AddressableLoadQueue, InputSystem::InputManager, Ads::AdsService> {
public:
    AddressableExtras::AddressableScene _mainScene;
    // The screens on which the back key offers to quit.
    std::vector<Engine::Handle<ScreenFlow::ScreenConfig>> _backKeyScreenConfigs;

protected:
    Engine::Ref<Main::GameController> MakeService() override {
        return Engine::Make<Main::GameController>(_mainScene, _backKeyScreenConfigs);
    }
};

class RoomChangeInitializer final
    : public ServiceInitializer<RoomChange::RoomChangeService, Connection::ConnectionController,
          Main::GameController, ScreenFlow::ScreenManager> {
public:
    AddressableExtras::AddressableScene _mainScene;

protected:
    Engine::Ref<RoomChange::RoomChangeService> MakeService() override {
        const RoomChange::RoomChangeService::SceneByRoomType scenes = {
            {RoomChange::RoomType::MAIN, _mainScene}};
        return Engine::Make<RoomChange::RoomChangeService>(
            ServiceLocator::Get<Connection::ConnectionController>(),
            ServiceLocator::Get<Main::GameController>(), ServiceLocator::Get<ScreenFlow::ScreenManager>(),
            ServiceLocator::Get<Main::ScreenRegistry>(), scenes);
    }
};

}
