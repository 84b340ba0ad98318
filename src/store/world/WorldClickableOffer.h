#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Store {

// An object in the world whose offer opens on a click. If the player can't buy the offer when the scene
// starts, the parent object is deactivated.
class WorldClickableOffer final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _showOffer;
    std::string _offerId;
    // If not empty, replaces the id: the first offer with this display tag.
    std::string _offerTag;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override {
        return {_showOffer->GetForComponent(*this, CurrentCollisionData())};
    }

    void OnStarted() override { Prepare().Forget(); }

private:
    // Waits for the catalogue and the profile, which decide whether the offer is available.
    Engine::Task<> Prepare();
    bool OfferIsAvailableForPlayer() const;
    void ShowOffer();
};

}
