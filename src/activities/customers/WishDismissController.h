#pragma once

#include "player/players/PlayerService.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/components/WishComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

// Ends an avatar's wish when the avatar gets the item, starts a job, or a player taps here. Every client does
// so for all avatars, so the server gets the request more than once.
class WishDismissController final : public Engine::Component,
                                    public Entities::Clickable::AClickableEntity,
                                    public Entities::IEntityPartController {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _dismissCommand;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void Initialize(Entities::EntityActor& actor) override;

private:
    using OptionalId = std::optional<Entities::EntityId>;

    void OnPlayerAdded(const Player::PlayerService::PlayerRef& player);
    Engine::Task<> SubscribeToHand(Entities::EntityId slot);
    void OnOccupantChanged(const OptionalId& occupant);
    Engine::Task<> TryFulfillWish(Entities::EntityId thing);
    void OnActivityChanged(const CurrentActivity& activity);
    void DismissWish();

    Engine::Handle<Entities::EntityActor> _actor;
    Engine::Ref<Server::Features::WishFeature> _wishFeature;
};

}
