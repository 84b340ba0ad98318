#include "activities/customers/BartenderDropSpot.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

using namespace Engine;
using InputSystem::WorldClick::Data::IWorldClick;
using Utils::ServiceLocator;
using WorldInteractions::DropSpot;

void BartenderDropSpot::OnStarted() {
    const Handle<DropSpot> spot = Get<DropSpot>();
    for (const auto& item : _acceptedHoldables)
        spot->AcceptedDroppableItems.push_back(item->Id());
    spot->OnValidHoldableDropped().Subscribe(this, &BartenderDropSpot::Accept);
    spot->OnInvalidHoldableDropped().Subscribe(this, &BartenderDropSpot::Refuse);
    ServiceLocator::Get<IWorldClick>()->Clicked().Subscribe(this, &BartenderDropSpot::OnWorldClicked);
}

InputSystem::WorldClick::Data::InteractionCommands BartenderDropSpot::OnWorldClicked(
    const Entities::Clickable::IWorldClickInfo& click) {
    const auto target = std::ranges::find(
        click.Targets(), Get<Collider>(), &Entities::Clickable::RayCastCollisionData::CollidedTo);
    if (target != click.Targets().end())
        _tapped = target->RaycastHit.Point;
    return {};
}

void BartenderDropSpot::Accept(const HoldableComponent& held) {
    Release();
    _onDeliveryAccepted.Raise(held->Item->Id());
}

void BartenderDropSpot::Release() const {
    const auto player = ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer();
    if (player->IsHoldingSomething())
        player->ReleaseHeldAt(_tapped.value_or(Transform().Position()));
}

}
