#include "player/players/LocalSlotModule.h"

#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "player/cameras/CameraService.h"
#include "player/hud/HUDService.h"
#include "player/movement/RemoteInterpolator.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EntityFeature.h"
#include "world/entities/components/CameraSlotComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using Animation::PlayerOverrideTypes;
using CameraSystem::CameraService;
using Entities::Components::CameraSlotComponent;
using Entities::Components::SlotComponent;
using HUD::HUDService;
using HUD::Posture;
using Utils::ServiceLocator;

namespace {

Posture PostureOn(const Transform& slot) {
    // Only the seats of vehicles are below an interpolator.
    if (slot.GetInParents<MovementController::RemoteInterpolator>())
        return Posture::Riding;
    return slot.Get<SlotSystem::BaseSlot>() ? Posture::Sitting : Posture::Working;
}

}

LocalSlotModule::LocalSlotModule(Ref<Entities::EntityActor> player,
    Handle<Character::CharacterController> characterController, Handle<Avatar::CharacterView> characterView,
    CancellationToken playerRemoved)
    : _player(std::move(player))
    , _characterController(std::move(characterController))
    , _characterView(std::move(characterView))
    , _playerRemoved(std::move(playerRemoved))
    , _feature(ServiceLocator::Get<Connection::ConnectionController>()->Connection()->Entity)
    , _inputActions(&ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions()) {
    auto& controls = _inputActions->AvatarControls();
    controls.SlotControl().Performed().Subscribe(this, &LocalSlotModule::OnLeaveKey);
    controls.Jump().Performed().Subscribe(this, &LocalSlotModule::OnLeaveKey);
    _characterView->AnimatorWrapper().RegisterStateExitListener(
        PlayerOverrideTypes::Interactable, {this, &LocalSlotModule::OnInteractableExit});
}

void LocalSlotModule::Dispose() {
    auto& controls = _inputActions->AvatarControls();
    controls.SlotControl().Performed().Unsubscribe(this, &LocalSlotModule::OnLeaveKey);
    controls.Jump().Performed().Unsubscribe(this, &LocalSlotModule::OnLeaveKey);
}

// --- Sitting down ---

void LocalSlotModule::SitDown(const Entities::EntityId& id, Ref<SlotComponent> slot, const Vector3& offset,
    CancellationToken seatLeft) {
    _slotId = id;
    AttachToSlot(std::move(slot), offset, std::move(seatLeft)).Forget();
}

Task<> LocalSlotModule::AttachToSlot(Ref<SlotComponent> slot, Vector3 offset, CancellationToken seatLeft) {
    _characterController->SetJumpAllowed(false);
    const Handle<Transform> attachment = slot->Attachment();
    _safeRespawn = attachment->Get<SlotSystem::BaseSlot>();
    _characterView->GlideToNextPlace();
    SceneNode& root = _characterController->Node();
    root.SetParent(&attachment->Node(), OnReparent::KeepLocalPlace);
    root.Transform().SetPlacement(attachment->Position() + offset, attachment->Rotation());
    ServiceLocator::Get<HUDService>()->ShowControlsFor(PostureOn(*attachment));
    co_await EndOfFrame();
    if (seatLeft.IsCancelled() || !attachment || !_characterController)
        co_return;
    _characterController->Motor->SetEnabled(false);
    _characterController->Node().Require<CapsuleCollider>().SetEnabled(false);
    // He may have moved directly from another seat.
    TurnOffSlotCamera();
    if (const auto* cameraSlot = dynamic_cast<const CameraSlotComponent*>(slot.Get())) {
        _currentSlotCamera = cameraSlot->SlotCamera;
        ServiceLocator::Get<CameraService>()->RequestCameraChange(*_currentSlotCamera);
    }
    _playerSlotState = SlotState::OnSlot;
    _characterView->HideBlobShadows();
    // His avatar may not be ready yet.
    if (!_characterView->IsReady())
        co_await WaitUntil([view = _characterView] { return view->IsReady(); }, seatLeft);
    _characterView->AnimatorWrapper().SetOverrideParameter(
        PlayerOverrideTypes::Interactable, slot->Overrides().Get());
}

// --- Standing up ---

Task<> LocalSlotModule::LeaveSlot() {
    if (_playerSlotState == SlotState::OutOfSlot)
        co_await WaitUntil(
            [this] { return _playerSlotState != SlotState::OutOfSlot || !_slotId; }, _playerRemoved);
    RemoveFromSlotIfNeeded();
    if (_playerSlotState != SlotState::OutOfSlot)
        co_await WaitUntil([this] { return _playerSlotState == SlotState::OutOfSlot; }, _playerRemoved);
}

void LocalSlotModule::RemoveFromSlotIfNeeded() {
    if (_playerSlotState != SlotState::OnSlot || !_slotId)
        return;
    _feature->SendSlotUpdate(*_slotId, _player->Id(), false, "");
    _characterView->ShowBlobShadows();
}

void LocalSlotModule::ForcePlayerOutOfSlot() {
    // He may have been assigned a seat that doesn't exist on this client.
    if (!_slotId)
        return;
    _slotId.reset();
    _playerSlotState = SlotState::AnimatingOutOfSlot;
    if (_characterView->IsReady())
        _characterView->AnimatorWrapper().ResetOverrideParameter(PlayerOverrideTypes::Interactable);
    DetachFromSlot();
}

void LocalSlotModule::DetachFromSlot() {
    if (_playerSlotState != SlotState::AnimatingOutOfSlot)
        return;
    SceneNode& root = _characterController->Node();
    const Handle<Transform> beside = _safeRespawn ? _safeRespawn->SafeRespawn() : nullptr;
    const Vector3 target = beside ? beside->Position() : root.Transform().Position();
    const Vector3 forward = Normalized(ProjectOnPlane(root.Transform().Forward(), Axis::Up));
    _characterView->GlideToNextPlace();
    root.SetParent(nullptr, OnReparent::KeepLocalPlace);
    root.Transform().SetPlacement(target, LookRotation(forward));
    TurnOffSlotCamera();
    root.Require<CapsuleCollider>().SetEnabled(true);
    _characterController->Motor->SetEnabled(true);
    _characterController->SetJumpAllowed(true);
    _playerSlotState = SlotState::OutOfSlot;
    ServiceLocator::Get<HUDService>()->ShowControlsFor(Posture::Standing);
    _characterView->ShowBlobShadows();
}

void LocalSlotModule::TurnOffSlotCamera() {
    if (const auto camera = std::exchange(_currentSlotCamera, nullptr))
        ServiceLocator::Get<CameraService>()->RemoveCamera(camera);
}

}
