#include "player/players/LocalPlayerController.h"

#include "audio/AudioService.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/tasks/Waits.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/services/ServiceLocator.h"
#include "player/hand/GestureService.h"
#include "player/hud/HUDService.h"
#include "player/players/PlayerService.h"
#include "player/players/RentedClothes.h"
#include "player/shooter/AWeapon.h"
#include "session/features/EnemyShooterFeature.h"
#include "session/features/EntityFeature.h"
#include "session/features/EntityMovementFeature.h"
#include "session/features/PrivateProfileFeature.h"
#include "ui/input/InputManager.h"
#include "world/configuration/EntityInteractionSettings.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/ViewComponent.h"
#include "world/items/ItemService.h"

#include <set>

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using Entities::Behaviours::EntityInteractionSettings;
using Entities::Components::ActivityComponent;
using Entities::Components::GestureComponent;
using Entities::Components::HoldableComponent;
using Entities::Components::PlayerHealthComponent;
using HUD::HUDService;
using InputSystem::WorldClick::Data::IWorldClick;
using InputSystem::WorldClick::Data::RayCastCollisionData;
using Utils::ServiceLocator;

namespace {

// The slot that an item occupies. Items in the same slot replace each other; all walks share one slot. None
// for items that are not worn.
std::optional<std::string> SlotOf(const ItemSystem::AItem* item) {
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
    , _transformComponent(Component<TransformComponent>()) {
    const auto activity = entity->GetComponent<ActivityComponent>();
    if (!activity)
        throw InvalidOperationError("[LocalPlayerController] Player does not have an activityComponent");
    Begin(Owner::Local);
    _slotModule = Make<LocalSlotModule>(entity, CharacterController(), CharacterView(), Token());
    auto& controls = ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions();
    controls.VehicleControls().Disable();
    controls.ShooterControls().Disable();
    CharacterController()->MovementStep().Subscribe(this, &LocalPlayerController::OnMovementStep);
    _transformComponent->AnythingChanged().Subscribe(this, &LocalPlayerController::OnOwnTransformChanged);
    _activityTracker = Make<ActivitySystem::JourneyTracker::ActivityJourneyTracker>(*activity);
    _healthModule = Make<Player::PlayerHealthModule>(*this, _connection->ShooterFeature,
        Component<PlayerHealthComponent>(), Player::PlayerHealthModule::Owner::Local, nullptr,
        _body.ArmorParent);
    _localShooterModule = Make<Player::LocalShooterModule>(*this,
        ShooterModuleConfig{
            CharacterController(), CharacterView(), _healthModule, _connection->ShooterFeature},
        shooterConfig);
    ServiceLocator::Get<IWorldClick>()->Clicked().Subscribe(this, &LocalPlayerController::OnSurfaceClick);
    PlayerGesture()->OnGestureExitState().Subscribe(this, &LocalPlayerController::OnGestureExitState);
    Component<GestureComponent>()->OnGestureChanged().Subscribe(
        ServiceLocator::Get<Gestures::GestureService>().Get(), &Gestures::GestureService::OnGestureChanged);
    Holdable()->WeaponChanged().Subscribe(
        _localShooterModule.Get(), &Player::LocalShooterModule::OnWeaponChanged);
    ReturnRentedClothes().Forget();
}

void LocalPlayerController::Dispose() {
    APlayerController::Dispose();
    _activityTracker->EndWithPlayer();
    _slotModule->Dispose();
    if (const auto worldClick = ServiceLocator::TryGet<IWorldClick>())
        worldClick->Clicked().Unsubscribe(this, &LocalPlayerController::OnSurfaceClick);
    if (Root())
        Destroy(Root());
}

// --- The thing in his hand ---

Ref<HoldableComponent> LocalPlayerController::HoldableInHand() const {
    const std::optional<EntityId> held = Holdable()->TryGetHeld();
    const auto actor = held ? EntitySystem()->TryGet(*held) : nullptr;
    return actor ? actor->GetComponent<HoldableComponent>() : nullptr;
}

Task<Handle<Shooter::Weapon::AWeapon>> LocalPlayerController::GetWeapon() {
    const std::optional<EntityId> held = Holdable()->TryGetHeld();
    if (!held)
        co_return nullptr;
    const auto view = co_await EntitySystem()->WaitForComponent<Entities::Components::ViewComponent>(*held);
    co_return view && view->Root ? view->Root->Get<Shooter::Weapon::AWeapon>() : nullptr;
}

int LocalPlayerController::Hold(int templateItemId, HoldableOriginType origin, bool canOverride) {
    const int request = Holdable()->Hold(templateItemId, canOverride);
    LogHoldEvent(templateItemId, origin);
    return request;
}

void LocalPlayerController::Hold(const EntityId& existing, HoldableOriginType origin) {
    Holdable()->Hold(existing);
    LogHoldEvent(EntitySystem()->Get(existing)->GetComponent<HoldableComponent>()->Item->Id(), origin);
}

void LocalPlayerController::LogHoldEvent(int itemId, HoldableOriginType origin) {
    Vostra::VXCore::Analytics::AnalyticsManager::Instance()->LogEvent(
        Make<HoldablesEvent>(Analytics::GameAnalyticsEvent::HoldablesParameters{itemId, origin}));
}

// While the player holds something, a click on the ground offers to put it down there. Only the nearest solid
// surface counts, so that nothing lands behind a wall or in the air on top of a trigger. With a weapon and a
// mouse, that click is a shot.
LocalPlayerController::InteractionCommands LocalPlayerController::OnSurfaceClick(
    const IWorldClickInfo& click) {
    const auto target = std::ranges::find_if(click.Targets(),
        [](const RayCastCollisionData& data) { return !data.RaycastHit.Collider->IsTrigger(); });
    const Ref<HoldableComponent> held = HoldableInHand();
    if (!held || target == click.Targets().end() || !target->IsFlat())
        return {};
    const bool isArmed = _localShooterModule->IsOnShooterMode();
    if (isArmed && !Part<DeviceInfo>().IsPhone())
        return {};
    const auto name = Make<Entities::Clickable::AMetadata::LocalizationParameters>(
        std::vector{held->Item->NameLocalizationKey().Localize()});
    const auto settings = Configuration::Settings::Get<EntityInteractionSettings>();
    const auto& kind = isArmed ? settings->DropWeapon() : settings->Drop();
    _dropCommand = kind->GetForComponent(*CharacterController(), *target, {name});
    _dropCommand->Performed().Unsubscribe(this, &LocalPlayerController::Drop);
    _dropCommand->Performed().Subscribe(this, &LocalPlayerController::Drop);
    return {_dropCommand};
}

void LocalPlayerController::Drop() {
    _dropCommand->Performed().Unsubscribe(this, &LocalPlayerController::Drop);
    // The thing may have gone while the menu offered this command.
    if (!HoldableInHand())
        return;
    ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
        *Configuration::Settings::Get<Configuration::GlobalAudios>()->ReleaseHoldableClickAudio());
    Holdable()->Release(_dropCommand->CurrentCollisionData.RaycastHit.Point);
}

// --- Position ---

void LocalPlayerController::MoveTo(const Vector3& position, const Quaternion& rotation) const {
    Root()->Transform().SetPlacement(position, rotation);
}

Task<> LocalPlayerController::TeleportTo(Vector3 position, Vector3 forward) {
    return TeleportTo(position, LookRotation(forward));
}

Task<> LocalPlayerController::TeleportTo(Vector3 position, Quaternion rotation) {
    if (_slotModule->HasSlot())
        co_await _slotModule->LeaveSlot();
    MoveTo(position, rotation);
}

void LocalPlayerController::RespawnPlayer() {
    const auto spawn = EntitySystem()->Get(_spawnId)->GetComponent<TransformComponent>();
    TeleportTo(spawn->Position(), FromEuler(spawn->RotationEuler())).Forget();
}

void LocalPlayerController::SetPlayerOnSlot(const std::optional<Seat>& seat, const Vector3& offset) {
    // He is put there at once. If a place on the way were sent, the others would see him go back towards the
    // seat from which he has got up.
    _broadcast = {};
    if (seat)
        _slotModule->SitDown(seat->Id, seat->Slot, offset, SeatToken());
    else
        _slotModule->ForcePlayerOutOfSlot();
}

// --- Movement ---

void LocalPlayerController::OnMovementStep(std::uint8_t sequence) {
    if (_vehicleTransformComponent)
        _broadcast.Sample(*this, *_vehicleTransformComponent, *_vehicleTransform, sequence);
    else
        _broadcast.Sample(*this, *_transformComponent, Root()->Transform(), sequence);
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
    // The next samples are those of another object.
    _broadcast = {};
    const auto hud = ServiceLocator::Get<HUDService>();
    if (!component) {
        hud->ShowAvatarControls();
        CharacterView()->ShowBlobShadows();
        _localShooterModule->SetDriving(false);
        return;
    }
    _localShooterModule->SetDriving(true);
    component->AnythingChanged().Subscribe(this, &LocalPlayerController::BroadcastTransform);
    hud->ShowVehicleControls();
    CharacterView()->HideBlobShadows();
}

// --- Clothes ---

std::vector<int> LocalPlayerController::EquippedItems() const {
    const ProfileSystem::EquippedItemList& items = Profile()->EquippedItems();
    return items ? *items : std::vector<int>();
}

// The outfit's parts, followed by the present clothes that they don't replace.
std::vector<int> LocalPlayerController::MergeItems(const OutfitItem& outfit) const {
    const auto items = ServiceLocator::Get<ItemSystem::ItemService>();
    std::vector<int> merged;
    std::set<std::string> occupied;
    const auto add = [&](int id, bool isPart) {
        const std::optional<std::string> slot = SlotOf(items->TryGetItem(id).Get());
        if (!slot || (!isPart && occupied.contains(*slot)))
            return;
        merged.push_back(id);
        if (isPart)
            occupied.insert(*slot);
    };
    for (const int part : outfit.OutfitParts)
        add(part, true);
    for (const int worn : EquippedItems())
        add(worn, false);
    return merged;
}

void LocalPlayerController::OutfitSelected(const OutfitItem& item) const {
    const std::vector<int> clothes = MergeItems(item);
    RentedClothes::RememberOwn(EquippedItems(), clothes);
    _connection->Entity->SendCustomizationUpdate(clothes, Profile()->Dna());
}

// An outfit is lent for one room only.
Task<> LocalPlayerController::ReturnRentedClothes() const {
    // Until then, all that he has bought would count as rented.
    co_await AttachToken(_connection->PrivateProfile->InventorySetCompletionSource.Task(), Token());
    co_await WaitUntil([this] { return static_cast<bool>(Profile()->EquippedItems()); }, Token());
    const std::vector<int> worn = EquippedItems();
    const std::vector<int> own = RentedClothes::Return(worn);
    if (own != worn)
        _connection->Entity->SendCustomizationUpdate(own, Profile()->Dna());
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
    if (const auto slot = CurrentSlot(); slot && _slotModule->IsOnSlot())
        MoveTo(slot->Attachment()->Position() + (item ? item->AttachmentOffset : Vector3(0)),
            slot->Attachment()->Rotation());
}

void LocalPlayerController::OnGestureExitState() {
    ServiceLocator::Get<Gestures::GestureService>()->OnGestureEnded();
}

// --- Health ---

void LocalPlayerController::ApplyDamageReduction(float value) {
    _healthModule->ChangeDamageReductionValue(value);
}

void LocalPlayerController::OnPlayerHealthIsZero(const Vector3& deathSourcePosition) {
    _localShooterModule->RunPlayerDeathAndRespawnRoutine(deathSourcePosition, Root()->LifeToken()).Forget();
}

}
