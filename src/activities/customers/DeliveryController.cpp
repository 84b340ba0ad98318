#include "activities/customers/DeliveryController.h"

#include "player/players/PlayerService.h"
#include "world/entities/components/WishComponent.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Delivery {

using Player::PlayerService;
using Utils::ServiceLocator;

void DeliveryController::OnStarted() {
    for (const auto& spot : _dropSpots)
        spot->OnDeliveryAccepted().Subscribe(this, &DeliveryController::ValidateDeliveryToWishes);
}

bool DeliveryController::IsItemBeingWished(int itemId) {
    return std::ranges::any_of(
        ServiceLocator::Get<PlayerService>()->PlayersByUserId(), [itemId](const auto& entry) {
            const auto wish =
                entry.second->Entity()->template GetComponent<Entities::Components::WishComponent>();
            return wish && wish->WishedItem() == itemId;
        });
}

void DeliveryController::ValidateDeliveryToWishes(int itemId) const {
    if (IsItemBeingWished(itemId))
        ServiceLocator::Get<PlayerService>()->GetLocalPlayer()->ActivityTracker()->AddTaskCount(_taskKey, 1);
}

}
