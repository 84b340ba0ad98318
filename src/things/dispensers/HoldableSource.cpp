#include "things/dispensers/HoldableSource.h"

#include "player/players/PlayerService.h"
#include "things/items/ItemName.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

void HoldableSource::OnCreated() {
    _pickUpCommand->GetForComponent(*this, CurrentCollisionData())
        ->Performed()
        .Subscribe(this, &HoldableSource::Give);
}

std::vector<Engine::Ref<InteractionCommand>> HoldableSource::Commands() {
    return {_pickUpCommand->GetForComponent(*this, CurrentCollisionData(), {NameOf(*_toGive)})};
}

void HoldableSource::Give() {
    using Origin = Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType;
    Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
        _toGive->Id(), Origin::HoldableSource, true);
}

}
