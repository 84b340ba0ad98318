#pragma once

#include "engine/scene/Component.h"
#include "things/dispensers/ItemCommandData.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Base of dispensers, which offer items to players who tap them. An item that the player can't use yet leads
// to its store offer, and may be rented: for an ad, he gets it once.
class AItemDispenser : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    using ItemCommandData = Weapon::ItemCommandData;

    std::vector<Engine::Ref<ItemCommandData>> _commandData;

    // Builds the commands anew for each tap, as the player may have bought an item meanwhile.
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnCreated() override;

protected:
    // Gives the chosen item to the player.
    virtual void OnSelected(const ItemCommandData::ActionPerformedData& data) = 0;
};

}
