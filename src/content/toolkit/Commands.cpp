#include "content/toolkit/Commands.h"

#include "content/toolkit/Look.h"
#include "player/commands/PlayerFilters.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Clickable::ActivityCommandFilter;
using Entities::Clickable::InteractionType;

namespace {

Ref<ActivityCommandFilter> OnlyFor(
    std::optional<Server::DataStructures::ActivityId> job, const char* key, const char* reason) {
    const auto filter = Make<ActivityCommandFilter>();
    filter->_requiredActivity = job;
    filter->_invalidReason = {key, reason};
    return filter;
}

Ref<ActivityCommandFilter> OnlyForGuests() {
    return OnlyFor({}, "OnlyForGuests", "You are at work");
}

}

void Configure(
    SerializedInteractionCommand& command, const char* key, const char* text, const Color32& color) {
    command._label = {key, text};
    command._color = color;
}

void BuildAwningCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandAwning", "Turn the crank", Clay);
}

void BuildFireCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandFire", "Stir the fire", Clay);
}

void BuildOfferCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandOffer", "What does it cost?", Clay);
}

void BuildRoundCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandRound", "What is there to deliver?", Clay);
    command._interactionDistance = StreetReach;
}

void BuildNewsCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandNews", "Read more", Leaf);
}

void BuildDriveCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandDrive", "Drive", Clay);
    command._interactionDistance = StreetReach;
    command._sortOrder = SeatOrder;
}

void BuildRideCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandRide", "Seat {0}", Leaf);
    command._interactionDistance = StreetReach;
    command._sortOrder = PassengerOrder;
}

void BuildJobCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandJob", "Work here", Clay);
    // The sign can be read from afar. Taps on other things also reach it, even through the café.
    command._interactionDistance = 6;
    command._sortOrder = OfferOrder;
}

void BuildBrewCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandBrew", "Make: {0}", Clay);
    command._filter = OnlyFor(Server::DataStructures::ActivityId::Bartender, "OnlyForBartenders",
        "Only staff use the machine. You can order from the menu outside.");
    command._type = InteractionType::ExplicitOnly;
}

void BuildServeCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandServe", "Serve: {0}", Clay);
}

void BuildOrderCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandOrder", "Order: {0}", Leaf);
    // Other guests stand in front of the menu.
    command._type = InteractionType::ForceExplicit;
    command._filter = OnlyForGuests();
}

void BuildDismissCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandDismissWish", "Never mind", Faded);
    command._filter = OnlyForGuests();
    command._interactionDistance = 20;
    command._sortOrder = PersonOrder;
}

void BuildMeetCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandMeet", "Meet {0}", Clay);
    // People may walk on.
    command._interactionDistance = 12;
    command._sortOrder = PersonOrder;
}

void BuildTakeCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandTake", "Take: {0}", Leaf);
}

void BuildTakeAppleCommand(SerializedInteractionCommand& command) {
    BuildTakeCommand(command);
    // The crate is in front of the café's counter. A waiter's taps on the machine behind it reach the apples.
    command._filter = OnlyForGuests();
}

void BuildChooseCommand(SerializedInteractionCommand& command) {
    BuildTakeCommand(command);
    command._type = InteractionType::ForceExplicit;
}

void BuildGrabCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandGrab", "Pick up: {0}", Leaf);
}

void BuildDropCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandDrop", "Put down: {0}", Leaf);
    command._sortOrder = PutDownOrder;
}

void BuildDropWeaponCommand(SerializedInteractionCommand& command) {
    BuildDropCommand(command);
    // The tap may be a thumb that has missed the stick.
    command._type = InteractionType::ExplicitOnly;
}

void BuildWearCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandWear", "Put on: {0}", Leaf);
    command._type = InteractionType::ForceExplicit;
}

void BuildBuyCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandBuy", "In the store: {0}", Clay);
    command._sortOrder = OfferOrder;
    command._type = InteractionType::ForceExplicit;
}

void BuildRentCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandRent", "Watch an ad: {0}", Clay);
    command._sortOrder = OfferOrder;
    command._type = InteractionType::ForceExplicit;
}

}
