#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "player/players/LocalPlayable.h"
#include "player/players/PlayerService.h"
#include "player/players/RemotePlayable.h"
#include "world/entities/components/AvatarComponent.h"

namespace Quenlow::Zimbary::Gameplay::Character {

using namespace Engine;
using Entities::EntityActor;
using Player::PlayerService;
using Server::DataStructures::RoomUserId;

namespace {

// The server calls a player's entity by his number in the room.
RoomUserId RoomUserIdOf(const EntityActor& entity) {
    return RoomUserId(Parse<std::int32_t>(entity.Id().ToString()));
}

Player::APlayerController::UserId UserIdOf(const EntityActor& entity) {
    return entity.GetComponent<Entities::Components::AvatarComponent>()->Profile()->UserId();
}

}

void LocalPlayable::Initialize(EntityActor& entity) {
    const auto controller = Get<CharacterController>();
    if (!controller)
        return;
    _playerController = Make<Player::LocalPlayerController>(UserIdOf(entity), RoomUserIdOf(entity),
        Ref(&entity), Player::LocalPlayerController::Body{controller, _textAboveHeadTransform, _armorParent},
        Utils::ServiceLocator::Get<PlayerService>()->AvailablePowerUps(),
        Player::ShooterModuleSerializedConfig{_respawnTimeMilliseconds});
}

void RemotePlayable::Initialize(EntityActor& entity) {
    const auto interpolator = Get<MovementController::RemoteInterpolator>();
    if (!interpolator)
        return;
    _playerController = Make<Player::RemotePlayerController>(UserIdOf(entity), RoomUserIdOf(entity),
        *interpolator, Ref(&entity), _textAboveHeadTransform,
        Utils::ServiceLocator::Get<PlayerService>()->AvailablePowerUps(), _healthBar);
}

}
