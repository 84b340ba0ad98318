#pragma once

#include "world/commands/InteractionCommand.h"

// The commands that the world's things offer when they are tapped.
namespace Content {

using Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;

// The interaction distance of things that are used from across a street: doors, seats and cars. AfterOthers
// sorts the commands of seats and cars behind those of things in front of them.
inline constexpr float StreetReach = 9;
inline constexpr int AfterOthers = -1;

// Sets a command's text, with its key, and its colour.
void Configure(
    SerializedInteractionCommand& command, const char* key, const char* text, const Engine::Color32& color);

void BuildAwningCommand(SerializedInteractionCommand& command);
void BuildFireCommand(SerializedInteractionCommand& command);
void BuildOfferCommand(SerializedInteractionCommand& command);
// Asks the postwoman for a delivery round.
void BuildRoundCommand(SerializedInteractionCommand& command);
void BuildNewsCommand(SerializedInteractionCommand& command);
// Commands of a car: to drive it, and to take a passenger seat, whose number the text names.
void BuildDriveCommand(SerializedInteractionCommand& command);
void BuildRideCommand(SerializedInteractionCommand& command);
// Commands of the café: of its "help wanted" sign, its coffee machine, its counter, its menu, and a guest's
// order.
void BuildJobCommand(SerializedInteractionCommand& command);
void BuildBrewCommand(SerializedInteractionCommand& command);
void BuildServeCommand(SerializedInteractionCommand& command);
void BuildOrderCommand(SerializedInteractionCommand& command);
void BuildDismissCommand(SerializedInteractionCommand& command);
// Opens the card of the player whom the text names.
void BuildMeetCommand(SerializedInteractionCommand& command);
// Commands whose texts name the thing.
void BuildTakeCommand(SerializedInteractionCommand& command);
// As BuildTakeCommand, but a tap always opens the menu, for places with several things.
void BuildChooseCommand(SerializedInteractionCommand& command);
void BuildGrabCommand(SerializedInteractionCommand& command);
void BuildDropCommand(SerializedInteractionCommand& command);
// Puts on an outfit.
void BuildWearCommand(SerializedInteractionCommand& command);
// For items that the player does not own: open the store, or borrow the item for watching an ad.
void BuildBuyCommand(SerializedInteractionCommand& command);
void BuildRentCommand(SerializedInteractionCommand& command);

}
