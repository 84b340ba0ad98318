/*
 * Watches one avatar for the three reasons to end its wish, all of which lead to DismissWish. The
 * tap and the start of a job get there directly. The item takes a longer path: the avatar's player
 * is added, his hand slot is found, the slot gets an occupant, and the occupant's item is compared
 * with the wish.
 */
#include "activities/customers/WishDismissController.h"

#include "session/features/WishFeature.h"
#include "world/analytics/WishEvents.h"
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/components/HoldableComponent.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

using namespace Engine;
using namespace Entities::Components;
using Entities::EntityId;
using Entities::EntitySystem;
using Utils::ServiceLocator;

namespace {

// The item id that removes a wish.
constexpr int NoItem = -1;

}

void WishDismissController::Initialize(Entities::EntityActor& actor) {
    // Must come before the subscriptions, as their handlers compare with _actor or read its
    // components.
    _actor = actor;
    _wishFeature = ServiceLocator::Get<Connection::ConnectionController>()->Connection()->Wish;
    _dismissCommand->GetForComponent(*this, CurrentCollisionData())
        ->Performed()
        .Subscribe(this, &WishDismissController::DismissWish);
    ServiceLocator::Get<Player::PlayerService>()->PlayerAdded().Subscribe(
        this, &WishDismissController::OnPlayerAdded);
    actor.GetComponent<ActivityComponent>()->CurrentChanged().Subscribe(
        this, &WishDismissController::OnActivityChanged);
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> WishDismissController::Commands() {
    return {_dismissCommand->GetForComponent(*this, CurrentCollisionData())};
}

void WishDismissController::OnPlayerAdded(const Player::PlayerService::PlayerRef& player) {
    // PlayerAdded reports other players too; only the one whose entity is this avatar matters.
    if (player->Entity() == _actor)
        SubscribeToHand(player->HoldableSlotId()).Forget();
}

Task<> WishDismissController::SubscribeToHand(EntityId slot) {
    const Ref<SlotComponent> hand = co_await AttachToken(
        ServiceLocator::Get<EntitySystem>()->WaitForComponent<SlotComponent>(slot), LifeToken());
    hand->OccupantChanged().Subscribe(this, &WishDismissController::OnOccupantChanged);
}

void WishDismissController::OnOccupantChanged(const OptionalId& occupant) {
    if (occupant)
        TryFulfillWish(*occupant).Forget();
}

Task<> WishDismissController::TryFulfillWish(EntityId thing) {
    const Ref<HoldableComponent> taken = co_await AttachToken(
        ServiceLocator::Get<EntitySystem>()->WaitForComponent<HoldableComponent>(thing), LifeToken());
    // The wish is read after the wait, so the item is compared with the wish of this moment, not
    // with that of the moment when the hand was filled.
    if (!taken || taken->Item->Id() != _actor->GetComponent<WishComponent>()->WishedItem())
        co_return;
    Make<Analytics::GameAnalyticsEvent::WishFulfilledEvent>()->Send();
    DismissWish();
}

void WishDismissController::OnActivityChanged(const CurrentActivity& activity) {
    // An activity without an id means that a job has ended, which leaves the wish alone.
    if (IdOf(activity))
        DismissWish();
}

void WishDismissController::DismissWish() {
    _wishFeature->SendWishUpdate(NoItem, _actor->Id());
}

}
