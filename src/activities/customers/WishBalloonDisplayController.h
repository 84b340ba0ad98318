#pragma once

#include "activities/customers/WishBalloon.h"
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/components/WishComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

// Shows an avatar's wish to its own player, and to players who have a job.
class WishBalloonDisplayController final : public Engine::Component, public Entities::IEntityPartController {
public:
    Engine::Handle<WishBalloon> _wishBalloon;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;
    void Initialize(Entities::EntityActor& actor) override;

private:
    Engine::Task<> FollowLocalPlayer(Entities::EntityId own);
    bool CanShowBalloon() const;
    void UpdateWishView(int itemId);

    const Engine::Ref<Entities::Components::WishComponent> _wish =
        Engine::Make<Entities::Components::WishComponent>();
    // The local player's job. None on his own avatar, and until he exists.
    Engine::Ref<Entities::Components::ActivityComponent> _activityOfLocalPlayer;
    bool _isLocalPlayer = false;
};

}
