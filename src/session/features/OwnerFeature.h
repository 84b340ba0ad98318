#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Receives the owners of houses and vehicles.
class OwnerFeature final : public EntityDispatchingFeature {
public:
    explicit OwnerFeature(Engine::Ref<IServer> server);

private:
    void OnOwners(const Generated::StatePublicOwner& message);
    void OnOwner(const Generated::UpdatePublicOwner& message);
};

}
