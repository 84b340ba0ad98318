#pragma once

#include "engine/scene/Component.h"
#include "things/dispensers/ItemCommandData.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Offers items to whoever taps it. What the player can't use yet is shown with its offer, and can be rented.
class AItemDispenser : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    using ItemCommandData = Weapon::ItemCommandData;

    std::vector<Engine::Ref<ItemCommandData>> _commandData;

    // Made anew for each tap, as the player may have bought something meanwhile.
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnCreated() override;

protected:
    // The player gets this.
    virtual void OnSelected(const ItemCommandData::ActionPerformedData& data) = 0;
};

}
