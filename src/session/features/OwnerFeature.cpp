#include "session/features/OwnerFeature.h"

#include "protocol/entity.pb.h"
#include "world/entities/messages/PublicOwnerMessage.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

OwnerFeature::OwnerFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::StatePublicOwner, &OwnerFeature::OnOwners);
    OnRoom(EventKeys::UpdatePublicOwner, &OwnerFeature::OnOwner);
}

void OwnerFeature::OnOwners(const Generated::StatePublicOwner& message) {
    for (const auto& entity : message.entities())
        OnOwner(entity);
}

void OwnerFeature::OnOwner(const Generated::UpdatePublicOwner& message) {
    Dispatch<Entities::Messages::PublicOwnerMessage>(EntityId(message.entityid()), EntityId(message.owner()));
}

}
