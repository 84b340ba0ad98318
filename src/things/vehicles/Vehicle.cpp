#include "things/vehicles/Vehicle.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "player/click/IWorldClick.h"
#include "things/houses/HouseLock.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;
using namespace Entities::Clickable;
using Gameplay::Player::LocalPlayerController;
using Gameplay::Player::PlayerService;
using Gameplay::Player::RemotePlayerController;
using SlotSystem::SlotController;
using ToastSystem::DefaultToastType;
using Utils::ServiceLocator;

namespace {

// How long the last steps of a player who gets in may be on their way, in seconds.
constexpr double LongestDelay = 0.5;

void ShowToast(DefaultToastType type, const char* key, const char* text) {
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(type, {key, text});
}

void ShowRefusal() {
    ShowToast(DefaultToastType::Error, Vehicle::TOAST_VEHICLE_IS_LOCKED, "This Vehicle is locked!");
}

}

void Vehicle::OnStarted() {
    _driverSlotController->OnOccupantChanged().Subscribe(this, &Vehicle::OnDriverChanged);
    ServiceLocator::Get<PlayerService>()->PlayerAdded().Subscribe(this, &Vehicle::OnPlayerAdded);
    for (const Handle<SceneNode>& part : _ownableEntities) {
        const auto ownable = part->Get<Entities::IOwnableEntity>();
        ownable->SetOwner(Id().ToString());
        ownable->RegisterEntity(Id().ToString());
    }
    _lockable->LockChanged().Subscribe(this, &Vehicle::OnLockChanged);
}

void Vehicle::OnDestroyed() {
    // A menu may still show the commands.
    for (const Ref<InteractionCommand>& command : _listOfCommands)
        command->Blocked = true;
}

void Vehicle::Dispose() {
    _driverSlotController->Dispose();
    for (const Handle<SlotController>& seat : _sitSlotControllers)
        seat->Dispose();
    // A driver who has just got out is still shown inside.
    for (const auto& rider : Node().GetAllInChildren<MovementController::RemoteInterpolator>()) {
        if (rider != _movable->RemoteInterpolator())
            rider->RemoveRemoteFromSlot();
    }
    // A message that is still on its way may put somebody into the driver's seat. He must not begin to drive.
    _vehicleController = nullptr;
}

void Vehicle::SetColor(const Color& color) {
    for (const Handle<Renderer>& renderer : _renderers)
        renderer->OwnMaterial().SetMainColor(color);
}

void Vehicle::OnLockChanged(const bool& isLocked) const {
    if (!_ownableVehicle->OwnedByLocalPlayer())
        return;
    if (isLocked)
        ShowToast(DefaultToastType::Default, TOAST_YOUR_VEHICLE_LOCKED, "Your Vehicle is locked!");
    else
        ShowToast(DefaultToastType::Default, TOAST_YOUR_VEHICLE_UNLOCKED, "Your vehicle is unlocked!");
}

// --- Seats ---

bool Vehicle::Carries(const EntityId& occupant) const {
    return _driverSlotController->Occupant() == occupant ||
           std::ranges::any_of(_sitSlotControllers,
               [&](const Handle<SlotController>& seat) { return seat->Occupant() == occupant; });
}

std::vector<Ref<InteractionCommand>> Vehicle::Commands() {
    _listOfCommands.clear();
    if (Locked()) {
        ServiceLocator::Get<InputSystem::WorldClick::Data::IWorldClick>()->Refuse(
            _driveCommand, CurrentCollisionData(), &ShowRefusal);
        return {};
    }
    AddSeatCommand(_driveCommand, *_driverSlotController, {});
    for (std::size_t i = 0; i < _sitSlotControllers.size(); ++i) {
        const std::vector number{std::to_string(i + 1)};
        AddSeatCommand(
            _sitCommand, *_sitSlotControllers[i], {Make<AMetadata::LocalizationParameters>(number)});
    }
    return _listOfCommands;
}

void Vehicle::AddSeatCommand(const Command& command, SlotController& seat, const MetadataList& metadata) {
    if (seat.IsOccupied())
        return;
    const auto offer = Make<InteractionCommand>(
        Ref<const SerializedInteractionCommand>(command), command->InteractionDistance(), metadata);
    offer->Performed().Subscribe(this, [this, seat = Handle(seat)] { Enter(*seat); });
    _listOfCommands.push_back(offer);
}

void Vehicle::Enter(SlotController& seat) const {
    // The floor of a house may be above the seat.
    const FilterStatus access = House::HouseLock::GetStatusInHouses(seat.Transform().Position() + Axis::Up);
    if (Locked())
        ShowRefusal();
    else if (!access.IsValid())
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
            DefaultToastType::Error, access.LocalizedReasonKey());
    else
        seat.Sit();
}

// --- Driving ---

void Vehicle::OnDriverChanged(const OptionalId& driver) {
    if (!_vehicleController)
        return;
    if (!driver)
        StopDriving();
    else if (const Player player = ServiceLocator::Get<PlayerService>()->TryGet(EntityId(*driver)))
        StartDriving(player, LongestDelay);
}

void Vehicle::OnPlayerAdded(const Player& player) {
    if (_vehicleController && _driverSlotController->Occupant() == player->Entity()->Id())
        StartDriving(player, 0);
}

void Vehicle::OnTransformChanged(const Counted&) {
    // While somebody drives, his own entity brings the samples.
    if (_lastOccupant)
        return;
    const auto& place = *_movable->TransformComponent();
    _movable->RemoteInterpolator()->SetTransform(
        place.Sequence(), place.Position(), FromEuler(place.RotationEuler()), true);
}

void Vehicle::StartDriving(const Player& driver, double longestDelay) {
    _lastOccupant = driver;
    // Drops samples of the former driver's movement that have not been interpolated yet. Their sequence
    // numbers are from his clock.
    _movable->RemoteInterpolator()->SetTransform(0, Transform().Position(), Transform().Rotation(), false);
    if (auto* local = dynamic_cast<LocalPlayerController*>(driver.Get())) {
        _vehicleController->EnableLocalControl();
        local->Driving(_movable->TransformComponent(), Transform());
    } else if (auto* remote = dynamic_cast<RemotePlayerController*>(driver.Get())) {
        _vehicleController->EnableRemoteControl();
        FollowDriver(Ref(remote), longestDelay).Forget();
    }
}

Task<> Vehicle::FollowDriver(Ref<RemotePlayerController> driver, double longestDelay) {
    // In units, from the middle of the vehicle. A player on top of a low one is farther away.
    constexpr float Inside = 0.5f;
    const auto place = driver->Entity()->GetComponent<Entities::Components::TransformComponent>();
    const double end = Clock::RealTime() + longestDelay;
    const auto isDriving = [&] {
        return Distance(place->Position(), Transform().Position()) < Inside || Clock::RealTime() >= end;
    };
    if (!isDriving())
        co_await WaitUntil(isDriving, LifeToken());
    // He may have got out or left the room meanwhile.
    if (_lastOccupant == driver && driver->Root())
        driver->Driving(_movable->RemoteInterpolator());
}

void Vehicle::StopDriving() {
    _vehicleController->DisableControl();
    const Player driver = std::exchange(_lastOccupant, nullptr);
    // A driver who has left the room has no avatar to reset.
    if (!driver || !driver->Root())
        return;
    if (auto* local = dynamic_cast<LocalPlayerController*>(driver.Get())) {
        _movable->BroadcastState();
        local->Driving(nullptr, nullptr);
    } else if (auto* remote = dynamic_cast<RemotePlayerController*>(driver.Get())) {
        remote->Driving(nullptr);
    }
}

}
