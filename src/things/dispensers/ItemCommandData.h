#pragma once

#include "world/commands/InteractionCommand.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// One item that a dispenser offers. An item from the store is for those who own it; the others are led to its
// offer, and may rent it by watching an ad.
class ItemCommandData final : public Engine::Counted {
public:
    using Command = Engine::Ref<Entities::Clickable::InteractionCommand>;

    struct ActionPerformedData {
        std::string OfferId;
        Engine::Ref<ItemSystem::AItem> Item;
        bool IsRent = false;
    };

    // To use the item, and to look at its offer.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _buyItemCommand;
    // None for what can't be rented.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _rentItemCommand;
    // Global.
    int _itemId = 0;
    std::string _offerId;
    // If there is a tag, the first offer with it takes the place of the one above.
    std::string _offerTag;

    // Makes the commands anew, as the player may have bought the item meanwhile.
    void Init();

    // None for an item that the catalogue does not know, and for one that the player would have to buy while
    // it is not on offer.
    const Command& InteractionCommand() const { return _interactionCommand; }

    // None for an item that the player may use anyway, too.
    const Command& InteractionCommandForRent() const { return _interactionCommandForRent; }

    // The player is to get the item.
    Engine::EventPort<void(const ActionPerformedData&)>& OnPerformed() { return _onPerformed; }

private:
    std::string FindOffer() const;

    Command _interactionCommand;
    Command _interactionCommandForRent;
    Engine::Event<void(const ActionPerformedData&)> _onPerformed;
};

}
