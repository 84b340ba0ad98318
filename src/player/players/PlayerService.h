#pragma once

#include "engine/scene/Template.h"
#include "player/players/LocalPlayerController.h"
#include "player/players/RemotePlayerController.h"
#include "session/players/IPlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// The players in the room. It creates an object and a controller for each player that the server announces. A
// service, also registered as IPlayerService.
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

    // The templates must have an IPlayable on their roots. The local player starts at the spawn point, an
    // entity with a TransformComponent.
    PlayerService(Engine::Handle<Engine::SceneNode> localTemplate,
        Engine::Handle<Engine::SceneNode> remoteTemplate,
        Engine::Ref<Connection::ConnectionController> connectionController, EntityId spawnId,
        PowerUp::PowerUpList playerPowerUps);

    // --- Creation and removal ---

    // Also true for a player who is still being created.
    bool PlayerAlreadyExists(const UserId& userId) const override;

    Engine::Task<> Create(Type kind, PlayerIds ids, Engine::CancellationToken hasLeft = {}) override;

    // Call this when the player's entity has been removed.
    void Remove(const EntityId& entityId);

    // Raised when the player can be found here, but before he gets an icon on the map.
    Engine::EventPort<void(const PlayerRef&)>& PlayerAdded() { return _playerAdded; }

    // Raised when the player can't be found here any more, but before his controller is disposed.
    Engine::EventPort<void(const PlayerRef&)>& PlayerRemoved() { return _playerRemoved; }

    // --- Lookup ---

    // Returns none if no player has this entity.
    PlayerRef TryGet(const EntityId& entityId) const { return _byEntityId.ValueOr(entityId, nullptr); }

    // Returns none if this user is not here.
    PlayerRef TryGet(const UserId& userId) const { return _byUserId.ValueOr(userId, nullptr); }

    // Returns none if nobody here has this number.
    PlayerRef TryGet(RoomUserId roomUserId) const { return _byRoomUserId.ValueOr(roomUserId, nullptr); }

    // Throws KeyNotFoundError if there is no such player.
    const PlayerRef& Get(RoomUserId roomUserId) const { return _byRoomUserId.At(roomUserId); }

    // Same as TryGet; despite its name it also finds the local player.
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

    // Returns none if there is no local player.
    const Engine::Ref<LocalPlayerController>& TryGetLocalPlayer() const { return _localPlayerController; }

    // Completes immediately if there is a local player, otherwise when the next one is created.
    Engine::Task<Engine::Ref<LocalPlayerController>> WaitForLocalPlayer(Engine::CancellationToken token = {});

    // Moves the local player and turns the camera behind him, or over his shoulder if he holds a weapon.
    void TeleportLocalPlayerToPosition(const Engine::Vector3& position, const Engine::Vector3& forward);

    void RespawnPlayer() { GetLocalPlayer()->RespawnPlayer(); }

    // Sets the spawn point for the next local player.
    void ChangeSpawnId(EntityId spawnId) { _spawnId = std::move(spawnId); }

    const PowerUp::PowerUpList& AvailablePowerUps() const { return _availablePowerUps; }

    void Dispose() override;

private:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;

    static std::optional<PlayerIds> IdsOf(const PlayerRef& player);
    void OnServerChanged(const ConnectionRef& connection);

    void OnLoggedIn(const Server::Generated::LoginResponse&) { _spawnId = _initialSpawnId; }

    Engine::Task<PlayerRef> MakePlayer(Type kind, PlayerIds ids, Engine::CancellationToken hasLeft);
    Engine::Task<Engine::Placement> FindSpawnPlacement(Type kind, Engine::CancellationToken hasLeft) const;
    // Removes what exists of a player who is being created.
    void CancelCreation(const PlayerIds& ids);
    void Add(const PlayerRef& player);
    Engine::Task<> Teleport(Engine::Vector3 position, Engine::Vector3 forward);
    void TurnCameraBehindPlayer() const;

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
    // Completes with the next local player.
    Engine::TaskSource<Engine::Ref<LocalPlayerController>> _nextLocalPlayer;
    Engine::OrderedMap<UserId, PlayerIds> _inCreation;

    Engine::Event<void(const PlayerRef&)> _playerAdded;
    Engine::Event<void(const PlayerRef&)> _playerRemoved;
};

}
