#pragma once

#include "engine/scene/Template.h"
#include "player/players/LocalPlayerController.h"
#include "player/players/RemotePlayerController.h"
#include "session/players/IPlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Knows the players in the room, and makes an object and a controller for each whom the server announces. A
// service, also as IPlayerService.
class PlayerService final : public Engine::Counted,
                            public PlayerSystem::IPlayerService,
                            public Engine::IDisposable {
public:
    using Type = PlayerSystem::PlayerKind;
    using PlayerIds = PlayerSystem::PlayerIds;
    using UserId = Server::DataStructures::UserId;
    using RoomUserId = Server::DataStructures::RoomUserId;
    using EntityId = Entities::EntityId;
    using PlayerRef = Engine::Ref<APlayerController>;

    // The templates carry an IPlayable on their roots. The local player begins at the spawn point, an entity
    // with a place.
    PlayerService(Engine::Handle<Engine::SceneNode> localTemplate,
        Engine::Handle<Engine::SceneNode> remoteTemplate,
        Engine::Ref<Connection::ConnectionController> connectionController, EntityId spawnId,
        PowerUp::PowerUpList playerPowerUps);

    // --- Coming and going ---

    // Also of somebody who is still being made.
    bool PlayerAlreadyExists(const UserId& userId) const override;

    Engine::Task<> Create(Type kind, PlayerIds ids, Engine::CancellationToken hasLeft = {}) override;

    // The player's entity has gone.
    void Remove(const EntityId& entityId);

    // Raised once the player can be found, and before he gets an icon on the map.
    Engine::EventPort<void(const PlayerRef&)>& PlayerAdded() { return _playerAdded; }

    // Raised when he can't be found any more, and before his controller is disposed.
    Engine::EventPort<void(const PlayerRef&)>& PlayerRemoved() { return _playerRemoved; }

    // --- Who is there ---

    // Each gives none for somebody who is not there.
    PlayerRef TryGet(const EntityId& entityId) const { return _byEntityId.ValueOr(entityId, nullptr); }

    PlayerRef TryGet(const UserId& userId) const { return _byUserId.ValueOr(userId, nullptr); }

    PlayerRef TryGet(RoomUserId roomUserId) const { return _byRoomUserId.ValueOr(roomUserId, nullptr); }

    // Throws KeyNotFoundError if he is not there.
    const PlayerRef& Get(RoomUserId roomUserId) const { return _byRoomUserId.At(roomUserId); }

    // The same as TryGet: it also finds the local player.
    PlayerRef GetRemotePlayerByEntityId(const EntityId& entityId) const { return TryGet(entityId); }

    const Engine::OrderedMap<UserId, PlayerRef>& PlayersByUserId() const { return _byUserId; }

    std::optional<PlayerIds> TryGetIds(const EntityId& entity) const override {
        return IdsOf(TryGet(entity));
    }

    std::optional<PlayerIds> TryGetIds(RoomUserId roomUser) const override { return IdsOf(TryGet(roomUser)); }

    void ShowShot(const UserId& shooter, const Engine::Vector3& destination) override;

    // --- The local player ---

    // Throws InvalidOperationError if there is none.
    const Engine::Ref<LocalPlayerController>& GetLocalPlayer() const;

    // None if there is none.
    const Engine::Ref<LocalPlayerController>& TryGetLocalPlayer() const { return _localPlayerController; }

    // Ends at once if he is there, else with the next one.
    Engine::Task<Engine::Ref<LocalPlayerController>> WaitForLocalPlayer(Engine::CancellationToken token = {});

    // Puts him there and the view behind him, or over his shoulder if he holds a weapon.
    void TeleportLocalPlayerToPosition(const Engine::Vector3& position, const Engine::Vector3& forward);

    void RespawnPlayer() { GetLocalPlayer()->RespawnPlayer(); }

    // Where the next local player begins.
    void ChangeSpawnId(EntityId spawnId) { _spawnId = std::move(spawnId); }

    const PowerUp::PowerUpList& AvailablePowerUps() const { return _availablePowerUps; }

    void Dispose() override;

private:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;

    static std::optional<PlayerIds> IdsOf(const PlayerRef& player);
    void OnServerChanged(const ConnectionRef& connection);

    void OnLoggedIn(const Server::Generated::LoginResponse&) { _spawnId = _initialSpawnId; }

    Engine::Task<PlayerRef> MakePlayer(Type kind, PlayerIds ids, Engine::CancellationToken hasLeft);
    Engine::Task<Engine::Placement> FindPlace(Type kind, Engine::CancellationToken hasLeft) const;
    // Takes out whatever there is of somebody who is being made.
    void GiveUp(const PlayerIds& ids);
    void Add(const PlayerRef& player);
    Engine::Task<> Teleport(Engine::Vector3 position, Engine::Vector3 forward);
    void PutViewBehindPlayer() const;

    const Engine::Handle<Engine::SceneNode> _localTemplate;
    const Engine::Handle<Engine::SceneNode> _remoteTemplate;
    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const EntityId _initialSpawnId;
    EntityId _spawnId;
    const PowerUp::PowerUpList _availablePowerUps;

    Engine::OrderedMap<EntityId, PlayerRef> _byEntityId;
    Engine::OrderedMap<RoomUserId, PlayerRef> _byRoomUserId;
    Engine::OrderedMap<UserId, PlayerRef> _byUserId;
    Engine::Ref<LocalPlayerController> _localPlayerController;
    // For those who wait for the next local player.
    Engine::TaskSource<Engine::Ref<LocalPlayerController>> _nextLocalPlayer;
    Engine::OrderedMap<UserId, PlayerIds> _beingMade;

    Engine::Event<void(const PlayerRef&)> _playerAdded;
    Engine::Event<void(const PlayerRef&)> _playerRemoved;
};

}
