#include "player/players/RemotePlayerController.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "player/health/PlayerSounds.h"
#include "player/players/PlayerService.h"
#include "session/features/EnemyShooterFeature.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using Animation::PlayerOverrideTypes;
using Entities::Components::PlayerHealthComponent;
using Entities::Components::SlotComponent;

namespace {

// Where players are whose place is not known yet: far out of sight, and at the edge of the map.
constexpr Vector3 Elsewhere(0, 0, -10000);

}

RemotePlayerController::RemotePlayerController(UserId userId, Server::DataStructures::RoomUserId roomUserId,
    RemoteInterpolator& interpolator, const Ref<Entities::EntityActor>& entity,
    Handle<Engine::Transform> textAboveHead, PowerUp::PowerUpList powerUps,
    Handle<Shooter::HUD::HealthBar> healthBar)
    : APlayerController({std::move(userId), roomUserId, entity}, interpolator.Node(),
          std::move(textAboveHead), std::move(powerUps))
    , _interpolator(interpolator)
    , _transformComponent(Component<TransformComponent>()) {
    // His client tells his place once it has loaded the world.
    _interpolator->Transform().SetPosition(Elsewhere);
    Begin(Owner::Remote);
    _transformComponent->AnythingChanged().Subscribe(this, &RemotePlayerController::OnTransformChanged);
    _transformComponent->InitialState().Subscribe(this, &RemotePlayerController::OnInitialTransform);
    const auto connection = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    _healthModule = Make<Player::PlayerHealthModule>(*this, connection->ShooterFeature,
        Component<PlayerHealthComponent>(), Player::PlayerHealthModule::Owner::Remote, std::move(healthBar),
        nullptr);
}

void RemotePlayerController::Dispose() {
    APlayerController::Dispose();
    if (Root())
        Destroy(Root());
}

// --- Position ---

void RemotePlayerController::OnTransformChanged(const Counted&) {
    ApplyTransform(_vehicleInterpolator ? *_vehicleInterpolator : *_interpolator, true);
}

void RemotePlayerController::OnInitialTransform(const Counted&) {
    ApplyTransform(*_interpolator, false);
}

void RemotePlayerController::ApplyTransform(RemoteInterpolator& object, bool interpolate) const {
    object.SetTransform(_transformComponent->Sequence(), _transformComponent->Position(),
        FromEuler(_transformComponent->RotationEuler()), interpolate);
}

void RemotePlayerController::Driving(Handle<RemoteInterpolator> vehicle) {
    _hasJustDriven = _vehicleInterpolator && !vehicle;
    _vehicleInterpolator = std::move(vehicle);
    if (_vehicleInterpolator)
        CharacterView()->HideBlobShadows();
    else
        CharacterView()->ShowBlobShadows();
}

void RemotePlayerController::SetPlayerOnSlot(const std::optional<Seat>& seat, const Vector3& offset) {
    if (seat) {
        CharacterView()->GlideToNextPlace();
        _seat = seat->Slot->Attachment()->Get<SlotSystem::BaseSlot>();
        _interpolator->AttachRemoteToSlot(*seat->Slot->Attachment(), offset);
        PlaySeatAnimation(seat->Slot).Forget();
        CharacterView()->HideBlobShadows();
    } else {
        GetUp().Forget();
    }
}

Task<> RemotePlayerController::GetUp() {
    // A vehicle is shown a moment late. Its driver gets out where it stops, not ahead of it.
    constexpr double TimeToStop = RemoteInterpolator::AnimationDelayInterval() + 0.1;
    if (std::exchange(_hasJustDriven, false)) {
        CharacterView()->HideBlobShadows();
        co_await WaitUntil(
            [this, end = Clock::RealTime() + TimeToStop] {
                return Clock::RealTime() >= end || !_interpolator->IsStatic();
            },
            SeatToken());
    }
    CharacterView()->GlideToNextPlace();
    _interpolator->RemoveRemoteFromSlot();
    MoveBeside(std::exchange(_seat, nullptr));
    PlaySeatAnimation(nullptr).Forget();
    CharacterView()->ShowBlobShadows();
}

// Anticipates what his own client does: its first position arrives a moment later.
void RemotePlayerController::MoveBeside(const Handle<SlotSystem::BaseSlot>& seat) {
    const Handle<Engine::Transform> beside = seat ? seat->SafeRespawn() : nullptr;
    if (beside)
        _interpolator->ForceTransform(beside->Position(), Root()->Transform().Rotation());
}

Task<> RemotePlayerController::PlaySeatAnimation(Ref<SlotComponent> slot) {
    co_await WaitUntil([view = CharacterView()] { return view->IsReady(); }, SeatToken());
    Animator().SetOverrideParameter(
        PlayerOverrideTypes::Interactable, slot ? slot->Overrides().Get() : nullptr);
}

void RemotePlayerController::OnCustomWalkItemChanged(const Ref<CustomWalk::CustomWalkItem>& item) {
    APlayerController::OnCustomWalkItemChanged(item);
    if (const auto slot = CurrentSlot(); slot && _interpolator->IsStatic())
        _interpolator->AttachRemoteToSlot(*slot->Attachment(), item ? item->AttachmentOffset : Vector3(0));
}

bool RemotePlayerController::IsSeenTalking() const {
    const Ref<LocalPlayerController> local = Players()->TryGetLocalPlayer();
    return local && IsInBalloonDistance(*local->Root(), *Root());
}

// --- Fights ---

void RemotePlayerController::PlayerFiredWeapon(const Vector3& destination) {
    if (const auto held = Holdable()->TryGetHeld())
        _shooterModule->FireWeapon(destination, *held).Forget();
}

void RemotePlayerController::OnPlayerHealthIsZero(const Vector3&) {
    Die().Forget();
}

Task<> RemotePlayerController::Die() {
    const int life = ++_lives;
    co_await PlayDeathSound();
    // He may have revived or left while the sound was loading.
    if (life == _lives && CharacterView())
        CharacterView()->SetDeadState(true);
}

void RemotePlayerController::OnPlayerHealthMoveFromZero() {
    ++_lives;
    CharacterView()->SetDeadState(false);
}

}
