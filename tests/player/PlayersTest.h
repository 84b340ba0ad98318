#pragma once

#include "engine/scene/Scene.h"
#include "localserver/GameWorld.h"
#include "localserver/SimulatedPlayer.h"
#include "player/cameras/CameraService.h"
#include "player/character/PlayerMotor.h"
#include "player/click/WorldClickHandler.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"
#include "player/players/RemotePlayable.h"
#include "ui/input/InputManager.h"
#include "world/slots/BaseSlot.h"
#include "world/WorldTest.h"

// A game server with its world, the local player "me" with the services that players need, and other players
// with connections of their own. All of them are still in the room when a test ends.
class PlayersTest : public WorldTest {
protected:
    using LocalPlayerController = Quenlow::Zimbary::Gameplay::Player::LocalPlayerController;
    using RemotePlayerController = Quenlow::Zimbary::Gameplay::Player::RemotePlayerController;
    using PlayerRef = Quenlow::Zimbary::Gameplay::Player::PlayerService::PlayerRef;

    // In seconds.
    static constexpr double Frame = 1 / 60.0;

    PlayersTest();
    ~PlayersTest() override;

    // Connects and logs in. The player waits until a spawn point is there.
    void LogIn();

    // Adds a spawn point, logs in, and waits until the player stands there.
    LocalPlayerController& Enter();

    // Adds the entity where players begin.
    void AddSpawnPoint(const Engine::Vector3& position = {0, 0, 0}, const Engine::Vector3& euler = {0, 0, 0});

    // Adds an entity with a seat. Players who leave it stand two units to the right of it.
    Engine::SceneNode& AddSeat(const std::string& id, const Engine::Vector3& position);

    // The connection of another player, who only does what the test sends for him.
    struct Other {
        Engine::Ref<Quenlow::Zimbary::Gameplay::Server::IServer> Server;
        std::string UserId;
        Quenlow::Zimbary::Gameplay::Entities::EntityId Entity;

        void Send(std::string_view key, const google::protobuf::Message& message) const {
            Server->SendRoomMessage(
                key, Engine::BytesOf(message.SerializeAsString()), Gravelwing::Delivery::Reliable);
        }
    };

    Other Join(const std::string& userId);

    // Waits until the other player is shown, and returns him.
    RemotePlayerController& Meet(const Other& other);

    // Waits until the next thing for a hand has come and is gone again, even if both happen within a frame.
    void WaitUntilThingIsTakenBack();

    // Waits until the server has answered all that was sent so far, and frames have shown it.
    void Settle();

    LocalServer::GameServer Server;
    LocalServer::GameWorld World{Server};
    Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::ConnectionController> Controller;
    Engine::Ref<Quenlow::Zimbary::Gameplay::Player::PlayerService> Players;
    Engine::Ref<Quenlow::Zimbary::Gameplay::Minimap::MapService> Map;
    Engine::Ref<Quenlow::Zimbary::Gameplay::CameraSystem::CameraService> Cameras;
    Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::WorldClickHandler& Clicks =
        Engine::NewNode("Clicks")
            .Add<Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::WorldClickHandler>();

private:
    std::vector<Other> _others;
};
