#include "things/slots/SlotBehaviours.h"

#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "world/entities/components/NameplateComponent.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Engine;
using Player::APlayerController;
using Player::PlayerService;
using Utils::ServiceLocator;

// --- SlotCharacterViewModifier ---

void SlotCharacterViewModifier::OnStarted() {
    Get<SlotController>()->OnOccupantChanged().Subscribe(this, &SlotCharacterViewModifier::OnOccupantChanged);
    ServiceLocator::Get<PlayerService>()->PlayerAdded().Subscribe(
        this, &SlotCharacterViewModifier::OnPlayerAdded);
}

void SlotCharacterViewModifier::OnPlayerAdded(const Ref<APlayerController>& player) {
    const SlotController::OptionalId occupant = Get<SlotController>()->Occupant();
    if (occupant == player->Entity()->Id())
        OnOccupantChanged(occupant);
}

void SlotCharacterViewModifier::OnOccupantChanged(const SlotController::OptionalId& occupant) {
    std::exchange(_seatChanged, {}).TrySetResult();
    const Ref<APlayerController> player =
        occupant ? ServiceLocator::Get<PlayerService>()->TryGet(*occupant) : nullptr;
    if (!player)
        return;
    if (_hideNameplate)
        HideNameplate(player, _seatChanged.Task()).Forget();
    if (_hideRenderer)
        HideRenderer(player, _seatChanged.Task()).Forget();
}

Task<> SlotCharacterViewModifier::HideNameplate(Ref<APlayerController> player, Task<> until) {
    const auto hidden = player->Entity()->GetComponent<Entities::Components::NameplateComponent>()->Hide();
    co_await until;
}

Task<> SlotCharacterViewModifier::HideRenderer(Ref<APlayerController> player, Task<> until) {
    player->SetRendererVisibility(false);
    co_await until;
    player->SetRendererVisibility(true);
}

// --- SlotHoldableBehaviour ---

void SlotHoldableBehaviour::OnStarted() {
    Get<SlotController>()->OnOccupantChanged().Subscribe(this, &SlotHoldableBehaviour::OnOccupantChanged);
}

void SlotHoldableBehaviour::OnOccupantChanged(const SlotController::OptionalId& occupant) {
    // The occupant may change without the seat being free in between.
    TakeItemBack();
    const auto& local = ServiceLocator::Get<PlayerService>()->TryGetLocalPlayer();
    if (!local || local->Entity()->Id() != occupant)
        return;
    _player = local;
    _request =
        local->Hold(_itemToHold, Player::LocalPlayerController::HoldableOriginType::Slot, _overridable);
}

void SlotHoldableBehaviour::TakeItemBack() {
    const auto player = std::exchange(_player, nullptr);
    if (player && _destroyOnLeaveSlot)
        player->TakeBack(_request);
}

// --- SlotToggleVisibilityBehaviour ---

void SlotToggleVisibilityBehaviour::OnStarted() {
    Get<SlotController>()->OnOccupantChanged().Subscribe(
        this, &SlotToggleVisibilityBehaviour::OnOccupantChanged);
}

void SlotToggleVisibilityBehaviour::OnOccupantChanged(const SlotController::OptionalId& occupant) {
    for (const Handle<SceneNode>& node : _turnOnWhenOccupied)
        node->SetActive(occupant.has_value());
    for (const Handle<SceneNode>& node : _turnOffWhenOccupied)
        node->SetActive(!occupant.has_value());
}

}
