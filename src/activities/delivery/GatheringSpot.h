#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// The place where the player fetches the item that he is to deliver. It is hidden afterwards.
class GatheringSpot final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    enum class GatheringType : int {
        HoldableSource, // the item is put into the player's hand
        Inventory,
        Activity
    };

    // Its label has a placeholder for the item's name.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _gatherCommand;
    GatheringType _gatheringType = GatheringType::HoldableSource;
    Engine::Ref<ItemSystem::AItem> _item;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void TurnSpotOn() { Node().SetActive(true); }

    void TurnSpotOff() { Node().SetActive(false); }

    void OnCreated() override;

private:
    void Gather();
};

}
