#include "player/players/PlayerService.h"

#include "foundation/services/ServiceLocator.h"
#include "player/cameras/CameraService.h"
#include "player/hud/HUDService.h"
#include "player/minimap/MapService.h"
#include "player/players/IPlayable.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/OccupantComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using namespace Entities::Components;
using CameraSystem::CameraService;
using Entities::EntitySystem;
using Entities::Behaviours::EntityBehaviour;
using Minimap::MapService;
using Utils::ServiceLocator;

PlayerService::PlayerService(Handle<SceneNode> localTemplate, Handle<SceneNode> remoteTemplate,
    Ref<Connection::ConnectionController> connectionController, EntityId spawnId,
    PowerUp::PowerUpList playerPowerUps)
    : _localTemplate(std::move(localTemplate))
    , _remoteTemplate(std::move(remoteTemplate))
    , _connectionController(std::move(connectionController))
    , _initialSpawnId(std::move(spawnId))
    , _availablePowerUps(std::move(playerPowerUps)) {
    _connectionController->ServerChanged().Subscribe(this, &PlayerService::OnServerChanged);
}

void PlayerService::Dispose() {
    _connectionController->ServerChanged().Unsubscribe(this, &PlayerService::OnServerChanged);
    if (const ConnectionRef& connection = _connectionController->Connection())
        connection->RemoveLoggedIn({this, &PlayerService::OnLoggedIn});
    _nextLocalPlayer.TrySetCancelled();
}

void PlayerService::OnServerChanged(const ConnectionRef& connection) {
    if (connection)
        connection->OnLoggedIn({this, &PlayerService::OnLoggedIn});
}

// --- Creation and removal ---

bool PlayerService::PlayerAlreadyExists(const UserId& userId) const {
    return _byUserId.Contains(userId) || _inCreation.Contains(userId);
}

Task<> PlayerService::Create(Type kind, PlayerIds ids, CancellationToken hasLeft) {
    if (PlayerAlreadyExists(ids.User))
        co_return;
    _inCreation.Add(ids.User, ids);
    // Cleans up immediately: the player may return before this task ends.
    const auto leaving = hasLeft.Register({this, [this, ids] { CancelCreation(ids); }});
    try {
        const PlayerRef player = co_await MakePlayer(kind, ids, hasLeft);
        _inCreation.Remove(ids.User);
        Add(player);
    } catch (...) {
        if (!hasLeft.IsCancelled())
            CancelCreation(ids);
        throw;
    }
}

Task<PlayerService::PlayerRef> PlayerService::MakePlayer(
    Type kind, PlayerIds ids, CancellationToken hasLeft) {
    const Placement placement = co_await FindSpawnPlacement(kind, hasLeft);
    const Handle<SceneNode> root = Copy(kind == Type::Local ? *_localTemplate : *_remoteTemplate, placement);
    PlayerRef player;
    try {
        const auto registration = EntityBehaviour::CreateOn(ids.Entity, root,
            {Make<TransformComponent>(), Make<AvatarComponent>(ids.User), Make<OccupantComponent>(),
                Make<GestureComponent>(), Make<ActivityComponent>(), Make<PlayerHealthComponent>(0)});
        player = root->Require<Character::IPlayable>().PlayerController();
        if (!co_await registration)
            throw CancelledError();
        hasLeft.ThrowIfCancelled();
        if (!player)
            throw InvalidOperationError("The player's template lacks what would move him.");
        if (auto* local = dynamic_cast<LocalPlayerController*>(player.Get())) {
            local->SetSpawnEntityId(_spawnId);
            local->RespawnPlayer();
        }
        co_return player;
    } catch (...) {
        if (player)
            player->Dispose();
        Destroy(root);
        throw;
    }
}

Task<Placement> PlayerService::FindSpawnPlacement(Type kind, CancellationToken hasLeft) const {
    if (kind == Type::Remote)
        co_return {};
    if (kind != Type::Local)
        throw ArgumentOutOfRangeError("type", Format("There is no kind {0} of player.", kind));
    const auto spawn = co_await AttachToken(
        ServiceLocator::Get<EntitySystem>()->WaitForComponent<TransformComponent>(_spawnId), hasLeft);
    co_return {.Position = spawn->Position(), .Rotation = FromEuler(spawn->RotationEuler())};
}

void PlayerService::CancelCreation(const PlayerIds& ids) {
    ServiceLocator::Get<EntitySystem>()->RemoveEntity(ids.Entity);
    _inCreation.Remove(ids.User);
}

void PlayerService::Add(const PlayerRef& player) {
    const Ref<LocalPlayerController> local(dynamic_cast<LocalPlayerController*>(player.Get()));
    if (local) {
        _localPlayerController = local;
        // The HUD still shows the controls of the former player, who may have left a car or seat only now.
        const auto hud = ServiceLocator::Get<HUD::HUDService>();
        hud->ShowAvatarControls();
        hud->ShowControlsFor(HUD::Posture::Standing);
    }
    _byEntityId.Set(player->Entity()->Id(), player);
    _byRoomUserId.Set(player->RoomUserId(), player);
    _byUserId.Set(player->Id(), player);
    _playerAdded.Raise(player);
    if (local)
        std::exchange(_nextLocalPlayer, {}).TrySetResult(local);
    else
        ServiceLocator::Get<MapService>()->RegisterForMinimap(
            MapService::IconType::REMOTE_PLAYER, player->Entity()->Id());
}

void PlayerService::Remove(const EntityId& entityId) {
    const std::optional<PlayerRef> player = _byEntityId.Take(entityId);
    if (!player) {
        // A player who is still being created is cleaned up by Create.
        const auto isPlayer = [&](const auto& entry) { return entry.second.Entity == entityId; };
        if (std::ranges::none_of(_inCreation, isPlayer))
            Log::Error("[PlayerManager] Removing a nonexistent player");
        return;
    }
    auto icon = MapService::IconType::REMOTE_PLAYER;
    if (_localPlayerController && _localPlayerController->Entity()->Id() == entityId) {
        _localPlayerController = nullptr;
        icon = MapService::IconType::LOCAL_PLAYER;
    }
    // During shutdown the map service may be destroyed first.
    if (const auto map = ServiceLocator::TryGet<MapService>())
        map->UnregisterForMinimap(icon, entityId);
    _byRoomUserId.Remove((*player)->RoomUserId());
    _byUserId.Remove((*player)->Id());
    _playerRemoved.Raise(*player);
    (*player)->Dispose();
}

std::optional<PlayerService::PlayerIds> PlayerService::IdsOf(const PlayerRef& player) {
    if (!player)
        return {};
    return PlayerIds{player->Entity()->Id(), player->Id(), player->RoomUserId()};
}

void PlayerService::ShowShot(const UserId& shooter, const Vector3& destination) {
    if (auto* remote = dynamic_cast<RemotePlayerController*>(TryGet(shooter).Get()))
        remote->PlayerFiredWeapon(destination);
}

// --- The local player ---

const Ref<LocalPlayerController>& PlayerService::GetLocalPlayer() const {
    if (!_localPlayerController)
        throw InvalidOperationError("No local player exists");
    return _localPlayerController;
}

Task<Ref<LocalPlayerController>> PlayerService::WaitForLocalPlayer(CancellationToken token) {
    if (_localPlayerController)
        return CompletedTask(_localPlayerController);
    return AttachToken(_nextLocalPlayer.Task(), std::move(token));
}

void PlayerService::TeleportLocalPlayerToPosition(const Vector3& position, const Vector3& forward) {
    Teleport(position, forward).Forget();
}

Task<> PlayerService::Teleport(Vector3 position, Vector3 forward) {
    co_await GetLocalPlayer()->TeleportTo(position, forward);
    TurnCameraBehindPlayer();
}

void PlayerService::TurnCameraBehindPlayer() const {
    const auto cameras = ServiceLocator::Get<CameraService>();
    if (GetLocalPlayer()->LocalShooterModule()->IsOnShooterMode()) {
        const CameraService::Camera current = cameras->GetCurrentCamera();
        if (current != GetLocalPlayer()->CharacterController()->ShooterModeCamera())
            cameras->TurnOffCamera(current);
    } else {
        cameras->ResetToDefaultCamera();
    }
    cameras->ForceRecenter();
}

}
