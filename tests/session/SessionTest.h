#pragma once

#include "engine/device/KeyValueStore.h"
#include "engine/ui/UiInputModule.h"
#include "localserver/GameWorld.h"
#include "localserver/LobbyServer.h"
#include "net/server/GravelwingServer.h"
#include "session/AccountsTest.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/connection/AccountStrategies.h"
#include "session/connection/ConnectionController.h"
#include "session/lobby/ExternalGravelwingLobby.h"
#include "session/players/IPlayerService.h"
#include "support/ReplaceService.h"
#include "ui/input/InputManager.h"
#include "world/profile/PrivateProfileService.h"

// A test with all that a player needs from signing in to logging in to a game server: accounts, a lobby and a
// world. Avatars are not shown.
class SessionTest : public AccountsTest {
protected:
    using ConnectionController = Quenlow::Zimbary::Gameplay::Connection::ConnectionController;
    using ServiceLocator = Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

    SessionTest() {
        using namespace Quenlow::Zimbary::Gameplay;
        Engine::AssetOf(BuildSettings);
        ServiceLocator::Add(Engine::Make<Entities::EntitySystem>());
        ServiceLocator::Add(Engine::Make<ProfileSystem::PrivateProfileService>());
        ServiceLocator::Add<PlayerSystem::IPlayerService>(Engine::Make<NoPlayers>());
        ServiceLocator::Add(
            Engine::Make<InputSystem::InputManager>(Engine::NewNode("Input").Add<Engine::UiInputModule>()));
        World.SetIdentification(
            [this](const std::string& token) { return Server->UserOf(token).value_or(""); });
        Begin();
    }

    // Starts the game's connection with what is stored on the device.
    void Begin() { Use(Await(ConnectionController::Create(Start()))); }

    void Use(Engine::Ref<ConnectionController> controller) {
        Controller = std::move(controller);
        Controller->ServerChanged().Subscribe([this](const ConnectionController::ConnectionRef& connection) {
            Changes += connection ? "+" : "-";
        });
    }

    void SetLobby(const std::string& address) {
        using namespace Quenlow::Zimbary::Gameplay;
        ReplaceService<Connection::ILobby>(
            Engine::Make<Connection::ExternalGravelwingLobby>(Engine::Uri(address), 10));
    }

    void SignUp() {
        using Quenlow::Zimbary::Gameplay::Connection::AnonymousStrategy;
        Await(Controller->CreateAccount(Engine::Make<AnonymousStrategy>("test")));
    }

    Engine::Ref<Quenlow::Zimbary::Gameplay::Server::IServer> NewServer(const char* type = "") const {
        return Engine::Make<Quenlow::Zimbary::Gameplay::Server::Gravelwing::GravelwingServer>(
            "127.0.0.1", GameServer.TcpPort(), GameServer.UdpPort(), type);
    }

    static int StoredLoginType() { return Engine::Part<Engine::KeyValueStore>().GetInt("LoginTypeKey", -1); }

    std::size_t Requests(const std::string& operation) const {
        return static_cast<std::size_t>(std::ranges::count(Server->Requests(), operation));
    }

    static constexpr const char* ProtocolVersion = "1.4.0";

    LocalServer::GameServer GameServer;
    LocalServer::GameWorld World{GameServer};
    LocalServer::LobbyServer Lobby{
        *Server, ProtocolVersion, {.TcpPort = GameServer.TcpPort(), .UdpPort = GameServer.UdpPort()}};
    Engine::Ref<ConnectionController> Controller;
    // "+" for a new connection, "-" for none.
    std::string Changes;

private:
    class NoPlayers final : public Engine::Counted,
                            public Quenlow::Zimbary::Gameplay::PlayerSystem::IPlayerService {
        using Ids = Quenlow::Zimbary::Gameplay::PlayerSystem::PlayerIds;
        using Kind = Quenlow::Zimbary::Gameplay::PlayerSystem::PlayerKind;

    public:
        bool PlayerAlreadyExists(
            const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId&) const override {
            return false;
        }

        Engine::Task<> Create(Kind, Ids, Engine::CancellationToken) override {
            return Engine::CompletedTask();
        }

        std::optional<Ids> TryGetIds(const Quenlow::Zimbary::Gameplay::Entities::EntityId&) const override {
            return {};
        }

        std::optional<Ids> TryGetIds(
            Quenlow::Zimbary::Gameplay::Server::DataStructures::RoomUserId) const override {
            return {};
        }

        void ShowShot(const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId&,
            const Engine::Vector3&) override {}
    };

    static void BuildSettings(Quenlow::Zimbary::Gameplay::Configuration::Settings& settings) {
        const auto networking =
            Engine::Make<Quenlow::Zimbary::Gameplay::Configuration::NetworkingConfiguration>();
        networking->_protocolVersion = ProtocolVersion;
        settings._configurationSections = {networking};
    }
};
