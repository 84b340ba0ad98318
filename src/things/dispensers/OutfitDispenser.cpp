#include "things/dispensers/OutfitDispenser.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Armor {

void OutfitDispenser::OnSelected(const ItemCommandData::ActionPerformedData& data) {
    Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->OutfitSelected(
        dynamic_cast<const ItemSystem::Outfit::OutfitItem&>(*data.Item));
}

}
