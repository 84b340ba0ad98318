#include "things/dispensers/HoldableSource.h"

#include "player/players/PlayerService.h"
#include "things/items/ItemName.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

void HoldableSource::OnPerformed() {
    using Origin = Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType;
    Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
        _toGive->Id(), Origin::HoldableSource, true);
}

MetadataList HoldableSource::Metadata() const {
    return {NameOf(*_toGive)};
}

}
