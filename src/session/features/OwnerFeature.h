#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Whom houses and vehicles belong to.
class OwnerFeature final : public EntityDispatchingFeature {
public:
    explicit OwnerFeature(Engine::Ref<IServer> server);

private:
    void OnOwners(const Generated::StatePublicOwner& message);
    void OnOwner(const Generated::UpdatePublicOwner& message);
};

}
