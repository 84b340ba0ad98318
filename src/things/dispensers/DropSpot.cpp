#include "things/dispensers/DropSpot.h"

#include "player/players/PlayerService.h"
#include "things/items/ItemName.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;
using Entities::Clickable::IWorldClickInfo;
using Entities::Clickable::RayCastCollisionData;
using InputSystem::WorldClick::Data::IWorldClick;
using Utils::ServiceLocator;

Task<> DropSpot::Begin() {
    _localPlayer = co_await ServiceLocator::Get<Player::PlayerService>()->WaitForLocalPlayer(LifeToken());
    _dropCommand->GetForComponent(*this, CurrentCollisionData())
        ->Performed()
        .Subscribe(this, &DropSpot::OnDropPerformed);
    ServiceLocator::Get<IWorldClick>()->Clicked().Subscribe(this, &DropSpot::OnWorldClicked);
}

DropSpot::InteractionCommands DropSpot::OnWorldClicked(const IWorldClickInfo& click) {
    const HoldableComponent held = _localPlayer->HoldableInHand();
    if (!held)
        return {};
    const auto target = std::ranges::find_if(click.Targets(), [this](const RayCastCollisionData& data) {
        return data.IsFlat() && data.CollidedTo == Get<Collider>();
    });
    if (target == click.Targets().end())
        return {};
    const auto command =
        _dropCommand->GetForComponent(*this, *target, {Entities::Clickable::NameOf(*held->Item)});
    return {command};
}

void DropSpot::OnDropPerformed() {
    const HoldableComponent held = _localPlayer->HoldableInHand();
    if (!held)
        return;
    (Accepts(held->Item->Id()) ? _onValid : _onInvalid).Raise(held);
}

bool DropSpot::Accepts(int itemId) const {
    const auto contains = [itemId](const std::vector<int>& ids) {
        return std::ranges::find(ids, itemId) != ids.end();
    };
    return AcceptedDroppableItems.empty() ||
           (contains(AcceptedDroppableItems) && !contains(UnacceptedDroppableItems));
}

}
