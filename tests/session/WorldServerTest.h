#pragma once

#include "engine/ui/UiInputModule.h"
#include "localserver/GameWorld.h"
#include "localserver/Positions.h"
#include "net/server/GravelwingServer.h"
#include "session/connection/ConnectionController.h"
#include "session/friends/IWriteHandle.h"
#include "session/players/IPlayerService.h"
#include "ui/input/InputManager.h"
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/PlayerHealthComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/components/WishComponent.h"
#include "world/profile/PrivateProfileService.h"
#include "world/WorldTest.h"

// A simple player service: it registers an entity for each player in the room.
class SimplePlayers final : public Engine::Counted,
                            public Quenlow::Zimbary::Gameplay::PlayerSystem::IPlayerService {
public:
    using Ids = Quenlow::Zimbary::Gameplay::PlayerSystem::PlayerIds;
    using Kind = Quenlow::Zimbary::Gameplay::PlayerSystem::PlayerKind;
    using EntitySystem = Quenlow::Zimbary::Gameplay::Entities::EntitySystem;

    explicit SimplePlayers(Engine::Ref<EntitySystem> entities)
        : _entities(std::move(entities)) {}

    bool PlayerAlreadyExists(
        const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId& userId) const override {
        return std::ranges::find(_players, userId, &Ids::User) != _players.end();
    }

    Engine::Task<> Create(Kind kind, Ids ids, Engine::CancellationToken) override {
        using namespace Quenlow::Zimbary::Gameplay::Entities::Components;
        using Engine::Make;
        if (kind == Kind::Local)
            Local = ids;
        _players.push_back(ids);
        const auto actor = _entities->RegisterEntity(
            ids.Entity, EntitySystem::Components{Make<AvatarComponent>(ids.User), Make<TransformComponent>(),
                            Make<OccupantComponent>(), Make<GestureComponent>(), Make<ActivityComponent>(),
                            Make<WishComponent>(), Make<PlayerHealthComponent>(100)});
        actor->Removed().Subscribe(this, [this, user = ids.User] {
            std::erase_if(_players, [&](const Ids& other) { return other.User == user; });
        });
        return Engine::CompletedTask();
    }

    std::optional<Ids> TryGetIds(
        const Quenlow::Zimbary::Gameplay::Entities::EntityId& entity) const override {
        return Find(entity, &Ids::Entity);
    }

    std::optional<Ids> TryGetIds(
        Quenlow::Zimbary::Gameplay::Server::DataStructures::RoomUserId roomUser) const override {
        return Find(roomUser, &Ids::RoomUser);
    }

    void ShowShot(const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId& shooter,
        const Engine::Vector3& destination) override {
        Shots.emplace_back(shooter.ToString(), destination);
    }

    std::optional<Ids> Local;
    std::vector<std::pair<std::string, Engine::Vector3>> Shots;

private:
    template <class T>
    std::optional<Ids> Find(const T& value, T Ids::* member) const {
        const auto found = std::ranges::find(_players, value, member);
        return found == _players.end() ? std::nullopt : std::optional(*found);
    }

    const Engine::Ref<EntitySystem> _entities;
    std::vector<Ids> _players;
};

// A game server with its world, and any number of clients in one engine. Services are looked up globally:
// while a client connects, its own are registered, and later look-ups find those of the latest client.
class WorldServerTest : public WorldTest {
protected:
    using ConnectionController = Quenlow::Zimbary::Gameplay::Connection::ConnectionController;
    using PrivateProfileService = Quenlow::Zimbary::Gameplay::ProfileSystem::PrivateProfileService;
    using IPlayerService = Quenlow::Zimbary::Gameplay::PlayerSystem::IPlayerService;

    struct Client {
        Engine::Ref<EntitySystem> Entities;
        Engine::Ref<SimplePlayers> Players;
        Engine::Ref<PrivateProfileService> Own;
        Engine::Ref<ConnectionController> Controller;

        Quenlow::Zimbary::Gameplay::Server::ServerConnection& Server() const {
            return *Controller->Connection();
        }

        // The component of an entity, or none.
        template <class T>
        Engine::Ref<T> Find(const Quenlow::Zimbary::Gameplay::Entities::EntityId& id) const {
            const auto actor = Entities->TryGet(id);
            return actor ? actor->GetComponent<T>() : nullptr;
        }
    };

    WorldServerTest();
    ~WorldServerTest() override;

    // Makes a client with services of its own and doesn't connect it yet.
    Client MakeClient(const std::string& userId);

    // Makes a client and logs it in. A new player also gets an avatar and this nickname.
    Client Enter(const std::string& userId);

    // Logs in a client that MakeClient has made.
    void LogIn(const Client& client, const std::string& userId);

    Engine::Ref<Quenlow::Zimbary::Gameplay::Server::IServer> NewServer() const;

    Quenlow::Zimbary::Gameplay::Entities::EntityId AvatarOf(const std::string& userId) const {
        return Quenlow::Zimbary::Gameplay::Entities::EntityId(World.EntityOf(userId));
    }

    LocalServer::GameServer Server;
    LocalServer::GameWorld World{Server};

private:
    std::vector<Client> _clients;
};
