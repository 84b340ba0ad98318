#include "activities/customers/OrderMenu.h"

#include "player/players/PlayerService.h"
#include "session/features/WishFeature.h"
#include "things/items/ItemName.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

using namespace Engine;
using Entities::Clickable::AMetadata;
using Utils::ServiceLocator;

void OrderMenu::OnStarted() {
    for (const Ref<ItemSystem::AItem>& item : _items) {
        const auto command = Make<InteractionCommand>(_orderCommand, InteractionCommand::DEFAULT_DISTANCE,
            Entities::Clickable::MetadataList{
                Make<AMetadata::Icon>(item->Icon()), Entities::Clickable::NameOf(*item)});
        command->Performed().Subscribe(this, [id = item->Id()] {
            const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
            const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
            if (player && connection)
                connection->Wish->SendWishUpdate(id, player->Entity()->Id());
        });
        _commands.push_back(command);
    }
}

}
