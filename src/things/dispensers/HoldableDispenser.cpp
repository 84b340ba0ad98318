#include "things/dispensers/HoldableDispenser.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

void HoldableDispenser::OnSelected(const ItemCommandData::ActionPerformedData& data) {
    using Origin = Player::LocalPlayerController::HoldableOriginType;
    Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
        data.Item->Id(), Origin::HoldableSource, true);
}

}
