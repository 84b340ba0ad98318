#include "player/players/LocalPlayerController.h"

#include "audio/AudioService.h"
#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/services/ServiceLocator.h"
#include "player/cameras/CameraService.h"
#include "player/hand/GestureService.h"
#include "player/hud/HUDService.h"
#include "player/movement/RemoteInterpolator.h"
#include "player/players/PlayerService.h"
#include "session/features/EnemyShooterFeature.h"
#include "session/features/EntityFeature.h"
#include "session/features/EntityMovementFeature.h"
#include "ui/input/InputManager.h"
#include "world/configuration/EntityInteractionSettings.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/CameraSlotComponent.h"
#include "world/items/ItemService.h"

#include <set>

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using Animation::PlayerOverrideTypes;
using CameraSystem::CameraService;
using Entities::Behaviours::EntityInteractionSettings;
using Entities::Components::ActivityComponent;
using Entities::Components::CameraSlotComponent;
using Entities::Components::HoldableComponent;
using Entities::Components::PlayerHealthComponent;
using HUD::HUDService;
using InputSystem::WorldClick::Data::IWorldClick;
using InputSystem::WorldClick::Data::RayCastCollisionData;
using Utils::ServiceLocator;

namespace {

// In units, and in degrees: smaller changes are not told.
constexpr float SmallestChange = 0.01f;

// What an item takes the place of: others for the same part of the body, and other ways to walk. None for
// what is not worn.
std::optional<std::string> PlaceOf(const ItemSystem::AItem* item) {
    if (const auto* garment = dynamic_cast<const ItemSystem::Avatar::AAvatarItemBase*>(item))
        return garment->WardrobeRecipeReference.SlotType;
    if (dynamic_cast<const CustomWalk::CustomWalkItem*>(item))
        return " walk";
    return {};
}

}

LocalPlayerController::LocalPlayerController(UserId userId, Server::DataStructures::RoomUserId roomUserId,
    const Ref<Entities::EntityActor>& entity, Body body, PowerUp::PowerUpList powerUps,
    ShooterModuleSerializedConfig shooterConfig)
    : APlayerController({std::move(userId), roomUserId, entity}, body.CharacterController->Node(),
          body.TextAboveHead, std::move(powerUps))
    , _body(std::move(body))
    , _connection(ServiceLocator::Get<Connection::ConnectionController>()->Connection())
    , _inputActions(&ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions())
    , _transformComponent(Component<TransformComponent>()) {
    const auto activity = entity->GetComponent<ActivityComponent>();
    if (!activity)
        throw InvalidOperationError("[LocalPlayerController] Player does not have an activityComponent");
    Begin(Whose::Local);
    _inputActions->AvatarControls().SlotControl().Performed().Subscribe(
        this, &LocalPlayerController::OnLeaveKey);
    _inputActions->AvatarControls().Jump().Performed().Subscribe(this, &LocalPlayerController::OnLeaveKey);
    _inputActions->VehicleControls().Disable();
    _inputActions->ShooterControls().Disable();
    CharacterController()->MovementStep().Subscribe(this, &LocalPlayerController::OnMovementStep);
    _transformComponent->AnythingChanged().Subscribe(this, &LocalPlayerController::OnOwnTransformChanged);
    Animator().RegisterStateExitListener(
        PlayerOverrideTypes::Interactable, {this, &LocalPlayerController::OnInteractableExit});
    _activityTracker = Make<ActivitySystem::JourneyTracker::ActivityJourneyTracker>(*activity);
    _healthModule = Make<Player::PlayerHealthModule>(*this, _connection->ShooterFeature,
        Component<PlayerHealthComponent>(), Player::PlayerHealthModule::Whose::Local, nullptr,
        _body.ArmorParent);
    _localShooterModule = Make<Player::LocalShooterModule>(*this,
        ShooterModuleConfig{
            CharacterController(), CharacterView(), _healthModule, _connection->ShooterFeature},
        shooterConfig);
    ServiceLocator::Get<IWorldClick>()->Clicked().Subscribe(this, &LocalPlayerController::OnSurfaceClick);
    PlayerGesture()->OnGestureExitState().Subscribe(this, &LocalPlayerController::OnGestureExitState);
    Holdable()->WeaponChanged().Subscribe(this, &LocalPlayerController::OnWeaponChanged);
}

void LocalPlayerController::Dispose() {
    APlayerController::Dispose();
    _activityTracker->EndWithPlayer();
    _inputActions->AvatarControls().SlotControl().Performed().Unsubscribe(
        this, &LocalPlayerController::OnLeaveKey);
    _inputActions->AvatarControls().Jump().Performed().Unsubscribe(this, &LocalPlayerController::OnLeaveKey);
    if (const auto worldClick = ServiceLocator::TryGet<IWorldClick>())
        worldClick->Clicked().Unsubscribe(this, &LocalPlayerController::OnSurfaceClick);
    if (Root())
        Destroy(Root());
}

// --- What he holds ---

Ref<HoldableComponent> LocalPlayerController::HoldableInHand() const {
    const std::optional<EntityId> held = Holdable()->TryGetHeld();
    const auto actor = held ? EntitySystem()->TryGet(*held) : nullptr;
    return actor ? actor->GetComponent<HoldableComponent>() : nullptr;
}

void LocalPlayerController::Hold(int templateItemId, HoldableOriginType origin, bool canOverride) {
    Holdable()->Hold(templateItemId, canOverride);
    TellHeld(templateItemId, origin);
}

void LocalPlayerController::Hold(const EntityId& existing, HoldableOriginType origin) {
    Holdable()->Hold(existing);
    TellHeld(EntitySystem()->Get(existing)->GetComponent<HoldableComponent>()->Item->Id(), origin);
}

void LocalPlayerController::TellHeld(int itemId, HoldableOriginType origin) {
    Vostra::VXCore::Analytics::AnalyticsManager::Instance()->LogEvent(
        Make<HoldablesEvent>(Analytics::GameAnalyticsEvent::HoldablesParameters{itemId, origin}));
}

void LocalPlayerController::OnWeaponChanged(const Ref<ItemSystem::Weapon::WeaponItem>& weapon) {
    _weapon = weapon;
    AimOrNot();
}

// Whoever drives needs his hands and the vehicle's controls.
void LocalPlayerController::AimOrNot() {
    if (_weapon && !_vehicleTransformComponent)
        _localShooterModule->StartShooterMode(_weapon);
    else
        _localShooterModule->LeaveShooterMode();
}

// With something in his hand, a click on the ground offers to put it down there.
LocalPlayerController::InteractionCommands LocalPlayerController::OnSurfaceClick(
    const IWorldClickInfo& click) {
    const auto target = std::ranges::find_if(click.Targets(), &RayCastCollisionData::IsFlat);
    const Ref<HoldableComponent> held = HoldableInHand();
    if (!held || target == click.Targets().end() || target->IsEmpty())
        return {};
    const auto name = Make<Entities::Clickable::AMetadata::LocalizationParameters>(
        std::vector{held->Item->NameLocalizationKey().Localize()});
    _dropCommand = Configuration::Settings::Get<EntityInteractionSettings>()->Drop()->GetForComponent(
        *CharacterController(), *target, {name});
    _dropCommand->Performed().Unsubscribe(this, &LocalPlayerController::Drop);
    _dropCommand->Performed().Subscribe(this, &LocalPlayerController::Drop);
    return {_dropCommand};
}

void LocalPlayerController::Drop() {
    _dropCommand->Performed().Unsubscribe(this, &LocalPlayerController::Drop);
    ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
        *Configuration::Settings::Get<Configuration::GlobalAudios>()->ReleaseHoldableClickAudio());
    Holdable()->Release(_dropCommand->CurrentCollisionData.RaycastHit.Point);
}

// --- Where he is ---

void LocalPlayerController::Put(const Vector3& position, const Quaternion& rotation) const {
    Root()->Transform().SetPlacement(position, rotation);
}

Task<> LocalPlayerController::TeleportTo(Vector3 position, Vector3 forward) {
    return TeleportTo(position, LookRotation(forward));
}

Task<> LocalPlayerController::TeleportTo(Vector3 position, Quaternion rotation) {
    if (_slotId)
        co_await LeaveSlot();
    Put(position, rotation);
}

Task<> LocalPlayerController::LeaveSlot() {
    if (_playerSlotState == SlotState::OutOfSlot)
        co_await WaitUntil([this] { return _playerSlotState != SlotState::OutOfSlot || !_slotId; }, Token());
    RemoveFromSlotIfNeeded();
    if (_playerSlotState != SlotState::OutOfSlot)
        co_await WaitUntil([this] { return _playerSlotState == SlotState::OutOfSlot; }, Token());
}

void LocalPlayerController::RespawnPlayer() {
    const auto spawn = EntitySystem()->Get(_spawnId)->GetComponent<TransformComponent>();
    TeleportTo(spawn->Position(), FromEuler(spawn->RotationEuler())).Forget();
}

// --- Seats ---

void LocalPlayerController::SetPlayerOnSlot(const std::optional<Seat>& seat, const Vector3& offset) {
    if (!seat) {
        ForcePlayerOutOfSlot();
        return;
    }
    _slotId = seat->Id;
    AttachToSlot(*seat, offset).Forget();
}

Task<> LocalPlayerController::AttachToSlot(Seat seat, Vector3 offset) {
    CharacterController()->SetJumpAllowed(false);
    const Handle<Engine::Transform> attachment = seat.Slot->Attachment();
    _safeRespawn = attachment->Get<SlotSystem::BaseSlot>();
    Root()->SetParent(&attachment->Node(), OnReparent::KeepLocalPlace);
    Put(attachment->Position() + offset, attachment->Rotation());
    const int change = SeatChanges();
    co_await EndOfFrame();
    if (change != SeatChanges() || !attachment || !Root())
        co_return;
    CharacterController()->Motor->SetEnabled(false);
    Root()->Require<CapsuleCollider>().SetEnabled(false);
    // He may come straight from another seat.
    TurnOffSlotCamera();
    if (const auto* cameraSlot = dynamic_cast<const CameraSlotComponent*>(seat.Slot.Get())) {
        _currentSlotCamera = cameraSlot->SlotCamera;
        ServiceLocator::Get<CameraService>()->RequestCameraChange(*_currentSlotCamera);
    }
    _playerSlotState = SlotState::OnSlot;
    CharacterView()->HideBlobShadows();
    // His figure may still be in the making.
    if (!CharacterView()->IsReady())
        co_await WaitUntil([view = CharacterView()] { return view->IsReady(); }, Token());
    if (change == SeatChanges())
        Animator().SetOverrideParameter(PlayerOverrideTypes::Interactable, seat.Slot->Overrides().Get());
}

void LocalPlayerController::RemoveFromSlotIfNeeded() {
    if (_playerSlotState != SlotState::OnSlot || !_slotId)
        return;
    _connection->Entity->SendSlotUpdate(*_slotId, Entity()->Id(), false, "");
    CharacterView()->ShowBlobShadows();
}

void LocalPlayerController::ForcePlayerOutOfSlot() {
    // The seat may have been one that is not there.
    if (!_slotId)
        return;
    _slotId.reset();
    _playerSlotState = SlotState::AnimatingOutOfSlot;
    if (CharacterView()->IsReady())
        Animator().ResetOverrideParameter(PlayerOverrideTypes::Interactable);
    DetachFromSlot();
}

void LocalPlayerController::DetachFromSlot() {
    if (_playerSlotState != SlotState::AnimatingOutOfSlot)
        return;
    const Engine::Transform& place = Root()->Transform();
    const Handle<Engine::Transform> beside = _safeRespawn ? _safeRespawn->SafeRespawn() : nullptr;
    const Vector3 target = beside ? beside->Position() : place.Position();
    const Vector3 forward = Normalized(ProjectOnPlane(place.Forward(), Axis::Up));
    Root()->SetParent(nullptr, OnReparent::KeepLocalPlace);
    Put(target, LookRotation(forward));
    TurnOffSlotCamera();
    Root()->Require<CapsuleCollider>().SetEnabled(true);
    CharacterController()->Motor->SetEnabled(true);
    CharacterController()->SetJumpAllowed(true);
    _playerSlotState = SlotState::OutOfSlot;
    CharacterView()->ShowBlobShadows();
}

void LocalPlayerController::TurnOffSlotCamera() {
    if (const auto camera = std::exchange(_currentSlotCamera, nullptr))
        ServiceLocator::Get<CameraService>()->TurnOffCamera(camera);
}

// --- Movement ---

void LocalPlayerController::OnMovementStep(std::uint8_t sequence) {
    if (_vehicleTransformComponent)
        Broadcast(*_vehicleTransformComponent, *_vehicleTransform, sequence);
    else
        Broadcast(*_transformComponent, Root()->Transform(), sequence);
}

void LocalPlayerController::Broadcast(
    TransformComponent& component, const Engine::Transform& transform, std::uint8_t sequence) {
    const Vector3 position = transform.Position();
    const Vector3 euler = transform.LocalEuler();
    const Vector3 way = glm::abs(position - _latestSentPosition);
    const double now = Clock::RealTime();
    if (std::max({way.x, way.y, way.z}) > SmallestChange ||
        std::abs(euler.y - _latestSentRotation) > SmallestChange)
        _lastUpdateTime = now;
    else if (now - _lastUpdateTime >= MovementController::RemoteInterpolator::IdleUpdateInterval())
        return;
    component.Apply(*this, {position, euler, sequence});
    _latestSentPosition = position;
    _latestSentRotation = euler.y;
}

void LocalPlayerController::OnOwnTransformChanged(const Counted& source) {
    if (&source == this)
        _connection->Movement->SendLocalPlayerState(*_transformComponent);
}

void LocalPlayerController::BroadcastTransform(const Counted& source) {
    if (&source == this)
        _connection->Movement->SendLocalPlayerState(*_vehicleTransformComponent);
}

void LocalPlayerController::Driving(
    const Ref<TransformComponent>& component, Handle<Engine::Transform> transform) {
    if (_vehicleTransformComponent)
        _vehicleTransformComponent->AnythingChanged().Unsubscribe(
            this, &LocalPlayerController::BroadcastTransform);
    _vehicleTransformComponent = component;
    _vehicleTransform = std::move(transform);
    const auto hud = ServiceLocator::Get<HUDService>();
    if (!component) {
        hud->ShowAvatarControls();
        CharacterView()->ShowBlobShadows();
        AimOrNot();
        return;
    }
    AimOrNot();
    component->AnythingChanged().Subscribe(this, &LocalPlayerController::BroadcastTransform);
    hud->ShowVehicleControls();
    CharacterView()->HideBlobShadows();
}

// --- Clothes ---

std::vector<int> LocalPlayerController::EquippedItems() const {
    const ProfileSystem::EquippedItemList& items = Profile()->EquippedItems();
    return items ? *items : std::vector<int>();
}

// The outfit's parts, then what he wears already, except what they take the place of.
std::vector<int> LocalPlayerController::MergeItems(const OutfitItem& outfit) const {
    const auto items = ServiceLocator::Get<ItemSystem::ItemService>();
    std::vector<int> merged;
    std::set<std::string> taken;
    const auto add = [&](int id, bool isPart) {
        const std::optional<std::string> place = PlaceOf(items->TryGetItem(id).Get());
        if (!place || (!isPart && taken.contains(*place)))
            return;
        merged.push_back(id);
        if (isPart)
            taken.insert(*place);
    };
    for (const int part : outfit.OutfitParts)
        add(part, true);
    for (const int worn : EquippedItems())
        add(worn, false);
    return merged;
}

void LocalPlayerController::OutfitSelected(const OutfitItem& item) const {
    _connection->Entity->SendCustomizationUpdate(MergeItems(item), Profile()->Dna());
}

bool LocalPlayerController::IsPlayerUsingOutfit(const OutfitItem& item) const {
    const std::vector<int> worn = EquippedItems();
    return std::ranges::all_of(
        item.OutfitParts, [&](int part) { return std::ranges::find(worn, part) != worn.end(); });
}

void LocalPlayerController::OnProfileOnEquippedItemsChanged(const ProfileSystem::EquippedItemList& items) {
    APlayerController::OnProfileOnEquippedItemsChanged(items);
    PlayerPowerUpModule()->OnItemsEquipped(items ? *items : std::vector<int>());
}

void LocalPlayerController::OnCustomWalkItemChanged(const Ref<CustomWalk::CustomWalkItem>& item) {
    APlayerController::OnCustomWalkItemChanged(item);
    if (item)
        CharacterController()->SetCameraTargetRigPositions(item->CameraTargetBottomRigOffset,
            item->CameraTargetMiddleRigOffset, item->CameraTargetTopRigOffset);
    else
        CharacterController()->SetCameraTargetRigPositions(DEFAULT_TARGET_BOTTOM_RIG_POSITION,
            DEFAULT_TARGET_MIDDLE_RIG_POSITION, DEFAULT_TARGET_TOP_RIG_POSITION);
    if (const auto slot = CurrentSlot(); slot && _playerSlotState == SlotState::OnSlot)
        Put(slot->Attachment()->Position() + (item ? item->AttachmentOffset : Vector3(0)),
            slot->Attachment()->Rotation());
}

void LocalPlayerController::OnGestureExitState() {
    ServiceLocator::Get<Gestures::GestureService>()->StopGesture();
}

// --- Health ---

void LocalPlayerController::ApplyDamageReduction(float value) {
    _healthModule->ChangeDamageReductionValue(value);
}

void LocalPlayerController::OnPlayerHealthIsZero(const Vector3& deathSourcePosition) {
    _localShooterModule->RunPlayerDeathAndRespawnRoutine(deathSourcePosition, Root()->LifeToken()).Forget();
}

}
