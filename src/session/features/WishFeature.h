/*
 * Declares a feature whose two private handlers take wishes from the room, one at a time or as a
 * list, while its public method sends a single wish there.
 */
#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Sends and receives the items that customers wish for.
class WishFeature final : public EntityDispatchingFeature {
public:
    explicit WishFeature(Engine::Ref<IServer> server);

    void SendWishUpdate(int item, const EntityId& entityId) const;

private:
    void OnWish(const Generated::EntityWishUpdated& message);
    void OnWishes(const Generated::InitialWishState& message);
};

}
