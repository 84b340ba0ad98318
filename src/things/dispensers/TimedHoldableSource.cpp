#include "things/dispensers/TimedHoldableSource.h"

#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "session/features/EntityFeature.h"
#include "session/features/EntityItemFeature.h"
#include "world/entities/components/NameplateComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

using namespace Engine;
using Player::PlayerService;
using Shooter::Weapon::ItemCommandData;
using Utils::ServiceLocator;
using Origin = Player::LocalPlayerController::HoldableOriginType;

std::vector<Ref<AEntityComponent>> TimedHoldableSource::Construct(const EntityId& entity) {
    _id = entity;
    _slot = Make<Components::SlotComponent>(Transform(), _animationData);
    _slot->OccupantChanged().Subscribe(this, &TimedHoldableSource::OnOccupantChanged);
    return {_slot};
}

void TimedHoldableSource::OnStarted() {
    FindLocalPlayer().Forget();
    for (const Ref<ItemCommandData>& entry : _commandData) {
        entry->OnPerformed().Subscribe(this,
            [this](const ItemCommandData::ActionPerformedData& data) { HoldableSelected(data.Item->Id()); });
        entry->Init();
        if (entry->InteractionCommand())
            _commands.push_back(entry->InteractionCommand());
    }
}

Task<> TimedHoldableSource::FindLocalPlayer() {
    _localPlayer = co_await ServiceLocator::Get<PlayerService>()->WaitForLocalPlayer(LifeToken());
    ClearAwayPlaceholders(_localPlayer->Root()->LifeToken()).Forget();
}

// The player may put a placeholder down, or pick up something else in its place.
Task<> TimedHoldableSource::ClearAwayPlaceholders(CancellationToken playerRemoved) {
    const auto player = _localPlayer;
    while (true) {
        co_await WaitUntil(
            [&] {
                const auto held = player->HoldableInHand();
                return held && held->Item == _animationHoldable;
            },
            playerRemoved);
        const EntityId placeholder = *player->Holdable()->TryGetHeld();
        co_await WaitUntil([&] { return player->Holdable()->TryGetHeld() != placeholder; }, playerRemoved);
        const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
        if (connection && ServiceLocator::Get<EntitySystem>()->TryGet(placeholder))
            connection->EntityItem->SendDestroy(placeholder, player->HoldableSlotId());
    }
}

void TimedHoldableSource::HoldableSelected(int id) {
    _cancellationSource.Cancel();
    _cancellationSource = CancellationSource({LifeToken(), _localPlayer->Root()->LifeToken()});
    LockPlayer(id, _cancellationSource.Token()).Forget();
}

Task<> TimedHoldableSource::LockPlayer(int id, CancellationToken cancellation) {
    SendSlotUpdate(true);
    // The progress bar takes the place of his name.
    const auto hidden = _localPlayer->Entity()->GetComponent<Components::NameplateComponent>()->Hide();
    _placeholder = _localPlayer->Hold(_animationHoldable->Id(), Origin::HoldableSource, true);
    _localPlayer->StartInteractionProgress(_lockTime, {this, &TimedHoldableSource::OnBarClosed});
    co_await Delay(_lockTime, cancellation);
    // The item is finished: the server's answer to the release of the slot must not cancel it.
    _cancellationSource.Cancel();
    SendSlotUpdate(false);
    _localPlayer->CloseProgressBar();
    _localPlayer->Hold(id, Origin::HoldableSource, true);
}

void TimedHoldableSource::OnOccupantChanged(const Optional& occupant) {
    // The answer to a release may come only when the player has begun the next item.
    const bool hasLeft = _isInSlot && !_isReleased && !occupant;
    _isInSlot = _localPlayer && occupant == _localPlayer->Entity()->Id();
    _isReleased &= _isInSlot;
    if (hasLeft && !_cancellationSource.IsCancelled()) {
        _localPlayer->CharacterView()->_interactionProgressBar->AbortProgress();
        CancelItem();
    }
}

void TimedHoldableSource::OnBarClosed() {
    SendSlotUpdate(false);
    CancelItem();
}

void TimedHoldableSource::SendSlotUpdate(bool isTaken) {
    // The server answers only if no other player has the slot.
    if (isTaken)
        _isInSlot |= !_slot->Occupant();
    else
        _isReleased = _isInSlot;
    // The world stays for a moment after the connection has ended.
    if (const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        connection->Entity->SendSlotUpdate(_id, _localPlayer->Entity()->Id(), isTaken, _owner);
}

void TimedHoldableSource::CancelItem() {
    _cancellationSource.Cancel();
    _localPlayer->TakeBack(_placeholder);
}

}
