#include "things/dispensers/HoldableInteractionContainer.h"

#include "player/players/PlayerService.h"
#include "things/items/ItemName.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;
using Entities::Clickable::AMetadata;
using ItemSystem::Holdables::HoldableItem;
using Utils::ServiceLocator;

void HoldableInteractionContainer::OnStarted() {
    for (const Ref<HoldableItem>& item :
        ServiceLocator::Get<ItemSystem::ItemService>()->GetAllItemsOfType<HoldableItem>()) {
        if (!_vendingMachineTagFilter->Match(*item))
            continue;
        const auto command = Make<InteractionCommand>(_command, InteractionCommand::DEFAULT_DISTANCE,
            Entities::Clickable::MetadataList{
                Make<AMetadata::Icon>(item->Icon()), Entities::Clickable::NameOf(*item)});
        command->Performed().Subscribe(this, [id = item->Id()] {
            using Origin = Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType;
            ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
                id, Origin::HoldableInteractionContainer, true);
        });
        _commands.push_back(command);
    }
}

}
