#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/Physics.h"
#include "player/click/SeenRay.h"
#include "player/players/LocalPlayable.h"
#include "player/players/PlayerService.h"
#include "player/players/RemotePlayable.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/components/AvatarComponent.h"

namespace Quenlow::Zimbary::Gameplay::Character {

using namespace Engine;
using Entities::EntityActor;
using Entities::Clickable::AMetadata;
using Entities::Clickable::InteractionCommand;
using Player::PlayerService;
using Server::DataStructures::RoomUserId;
using Utils::ServiceLocator;

namespace {

// The id of a player's entity is his number in the room.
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
        ServiceLocator::Get<PlayerService>()->AvailablePowerUps(),
        Player::ShooterModuleSerializedConfig{_respawnTimeMilliseconds});
}

void RemotePlayable::OnCreated() {
    _showDetailsCommand->GetForComponent(*this)->Performed().Subscribe(this, &RemotePlayable::ShowDetails);
}

std::vector<Ref<InteractionCommand>> RemotePlayable::Commands() {
    if (!_playerController || IsHidden() || !IsInFront())
        return {};
    const std::vector name{_playerController->Profile()->Nickname()};
    return {_showDetailsCommand->GetForComponent(
        *this, CurrentCollisionData(), {Make<AMetadata::LocalizationParameters>(name)})};
}

bool RemotePlayable::IsInFront() const {
    const Handle<Camera> camera = Camera::Main();
    const Vector3 eye = camera->Transform().Position();
    const InputSystem::WorldClick::SeenRay seen{
        camera, {eye, Normalized(CurrentCollisionData().RaycastHit.Point - eye)}};
    const auto blocksView = [&](Collider& collider) {
        if (!seen.Shows(collider))
            return false;
        if (const Handle<RemotePlayable> player = collider.Get<RemotePlayable>())
            return !player->IsHidden();
        return !collider.IsTrigger() && !collider.GetInParents<LocalPlayable>();
    };
    const auto nearest = Physics::Raycast(
        seen.Line(), Physics::Endless, {.Triggers = Triggers::Included, .Accepts = blocksView});
    return nearest && nearest->Collider->Get<RemotePlayable>() == Handle(this);
}

void RemotePlayable::ShowDetails() {
    const auto card = ServiceLocator::Get<Main::ScreenRegistry>()->GetScreenConfig("PlayerDetailScreen");
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(card, _playerController->Profile());
}

void RemotePlayable::Initialize(EntityActor& entity) {
    const auto interpolator = Get<MovementController::RemoteInterpolator>();
    if (!interpolator)
        return;
    _playerController = Make<Player::RemotePlayerController>(UserIdOf(entity), RoomUserIdOf(entity),
        *interpolator, Ref(&entity), _textAboveHeadTransform,
        ServiceLocator::Get<PlayerService>()->AvailablePowerUps(), _healthBar);
}

}
