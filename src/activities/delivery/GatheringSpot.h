#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Where the player fetches what he is to deliver. It is there until he has done so.
class GatheringSpot final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    enum class GatheringType : int {
        HoldableSource, // he gets the item in his hand
        Inventory,
        Activity
    };

    // Its label names the item.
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
