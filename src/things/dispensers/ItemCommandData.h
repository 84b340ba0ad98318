#pragma once

#include "world/commands/InteractionCommand.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// An item that a dispenser offers. Players who don't own a store item are led to its offer instead, and may
// rent the item by watching an ad.
class ItemCommandData final : public Engine::Counted {
public:
    using Command = Engine::Ref<Entities::Clickable::InteractionCommand>;

    struct ActionPerformedData {
        std::string OfferId;
        Engine::Ref<ItemSystem::AItem> Item;
        bool IsRent = false;
    };

    // The command that gives the player the item.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;
    // The command that opens the item's store offer.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _buyItemCommand;
    // None if the item can't be rented.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _rentItemCommand;
    // The item's global id.
    int _itemId = 0;
    std::string _offerId;
    // If set, the first offer with this tag is used instead of _offerId.
    std::string _offerTag;

    // Rebuilds the commands, as the player may have bought the item meanwhile.
    void Init();

    // None if the catalogue lacks the item, or if the player would have to buy it while it is not on offer.
    const Command& InteractionCommand() const { return _interactionCommand; }

    // None if the item can't be rented, or if the player may use it anyway.
    const Command& InteractionCommandForRent() const { return _interactionCommandForRent; }

    // Raised when the player is to get the item.
    Engine::EventPort<void(const ActionPerformedData&)>& OnPerformed() { return _onPerformed; }

private:
    std::string FindOffer() const;

    Command _interactionCommand;
    Command _interactionCommandForRent;
    Engine::Event<void(const ActionPerformedData&)> _onPerformed;
};

}
