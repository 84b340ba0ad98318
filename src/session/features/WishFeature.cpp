/*
 * Connects wishes in the room's messages with the entities of the world. The constructor registers
 * two handlers: one takes a single wish, and the other passes a list to it entry by entry.
 * SendWishUpdate goes the opposite way and sends the same message type to the room.
 */
#include "session/features/WishFeature.h"

#include "protocol/entity.pb.h"
#include "world/analytics/WishEvents.h"
#include "world/entities/messages/WishMessage.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

WishFeature::WishFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::EntityWishUpdated, &WishFeature::OnWish);
    OnRoom(EventKeys::InitialWishState, &WishFeature::OnWishes);
}

void WishFeature::OnWish(const Generated::EntityWishUpdated& message) {
    // The dispatch comes before the test, so an item of 0 or below still reaches the entity and
    // only skips the analytics event.
    Dispatch<Entities::Messages::WishMessage>(EntityId(message.entityid()), message.wisheditemid());
    if (message.wisheditemid() > 0)
        Make<Analytics::GameAnalyticsEvent::WishCreatedEvent>()->Send();
}

void WishFeature::OnWishes(const Generated::InitialWishState& message) {
    for (const auto& entity : message.entities())
        OnWish(entity);
}

void WishFeature::SendWishUpdate(int item, const EntityId& entityId) const {
    Generated::EntityWishUpdated message;
    message.set_wisheditemid(item);
    message.set_entityid(entityId.ToString());
    SendToRoom(EventKeys::EntityWishUpdated, message);
}

}
