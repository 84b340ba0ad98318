#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Store {

// Something in the world that is for sale. A click on it shows the offer. If it can't be bought when the
// scene begins, the object above goes, and all that is below that.
class WorldClickableOffer final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _showOffer;
    std::string _offerId;
    // In place of the id: the first offer that is displayed with this tag. May be empty.
    std::string _offerTag;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override {
        return {_showOffer->GetForComponent(*this, CurrentCollisionData())};
    }

    void OnStarted() override { Prepare().Forget(); }

private:
    // Nobody can tell what is for sale before the catalogue is there, and what the player has.
    Engine::Task<> Prepare();
    bool OfferIsAvailableForPlayer() const;
    void ShowOffer();
};

}
