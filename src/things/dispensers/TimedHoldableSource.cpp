#include "things/dispensers/TimedHoldableSource.h"

#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "session/features/EntityFeature.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

using namespace Engine;
using Player::PlayerService;
using Shooter::Weapon::ItemCommandData;
using Utils::ServiceLocator;
using Origin = Player::LocalPlayerController::HoldableOriginType;

std::vector<Ref<AEntityComponent>> TimedHoldableSource::Construct(const EntityId& entity) {
    _id = entity;
    const auto place = Make<Components::SlotComponent>(Transform(), _animationData);
    place->OccupantChanged().Subscribe(this, &TimedHoldableSource::OnOccupantChanged);
    return {place};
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
}

void TimedHoldableSource::HoldableSelected(int id) {
    _cancellationSource.Cancel();
    _cancellationSource = CancellationSource({LifeToken(), _localPlayer->Root()->LifeToken()});
    LockPlayer(id, _cancellationSource.Token()).Forget();
}

Task<> TimedHoldableSource::LockPlayer(int id, CancellationToken cancellation) {
    TakePlace(true);
    _localPlayer->Hold(_animationHoldable->Id(), Origin::HoldableSource, true);
    _localPlayer->StartInteractionProgress(_lockTime, {this, &TimedHoldableSource::OnBarClosed});
    co_await Delay(_lockTime, cancellation);
    // What the server answers from here on is no reason to give up.
    _cancellationSource.Cancel();
    TakePlace(false);
    _localPlayer->CloseProgressBar();
    _localPlayer->Hold(id, Origin::HoldableSource, true);
}

void TimedHoldableSource::OnOccupantChanged(const Optional& occupant) {
    const bool isMine = _localPlayer && occupant == _localPlayer->Entity()->Id();
    if (std::exchange(_isInPlace, isMine) && !isMine && !_cancellationSource.IsCancelled()) {
        _localPlayer->CharacterView()->_interactionProgressBar->BreakOff();
        GiveUp();
    }
}

void TimedHoldableSource::OnBarClosed() {
    TakePlace(false);
    GiveUp();
}

void TimedHoldableSource::TakePlace(bool isTaken) {
    if (!isTaken)
        _isInPlace = false;
    ServiceLocator::Get<Connection::ConnectionController>()->Connection()->Entity->SendSlotUpdate(
        _id, _localPlayer->Entity()->Id(), isTaken, _owner);
}

void TimedHoldableSource::GiveUp() {
    _cancellationSource.Cancel();
    // What he was to hold may not have come yet.
    if (_localPlayer->HoldableInHand())
        _localPlayer->DestroyHoldable(false);
}

}
