#pragma once

#include "world/commands/InteractionCommand.h"

// What can be done with the things of the world.
namespace Content {

using Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;

// How far one reaches for what is seen from across a street: doors, seats, cars. Seats and cars come after
// what stands before them.
inline constexpr float StreetReach = 9;
inline constexpr int AfterOthers = -1;

void BuildAwningCommand(SerializedInteractionCommand& command);
void BuildFireCommand(SerializedInteractionCommand& command);
void BuildOfferCommand(SerializedInteractionCommand& command);
// Of somebody who has something to deliver.
void BuildRoundCommand(SerializedInteractionCommand& command);
void BuildNewsCommand(SerializedInteractionCommand& command);
// Of a car. The second one names the seat's number.
void BuildDriveCommand(SerializedInteractionCommand& command);
void BuildRideCommand(SerializedInteractionCommand& command);
// At the café: of the machine, the counter, the menu, and whoever has ordered.
void BuildBrewCommand(SerializedInteractionCommand& command);
void BuildServeCommand(SerializedInteractionCommand& command);
void BuildOrderCommand(SerializedInteractionCommand& command);
void BuildDismissCommand(SerializedInteractionCommand& command);
// Names another player.
void BuildMeetCommand(SerializedInteractionCommand& command);
// These name the thing.
void BuildTakeCommand(SerializedInteractionCommand& command);
// The same where there are several things: a tap lets the player choose.
void BuildChooseCommand(SerializedInteractionCommand& command);
void BuildGrabCommand(SerializedInteractionCommand& command);
void BuildDropCommand(SerializedInteractionCommand& command);
// Of clothes.
void BuildWearCommand(SerializedInteractionCommand& command);
// For what the player does not own yet: it is in the store, or his for an ad.
void BuildBuyCommand(SerializedInteractionCommand& command);
void BuildRentCommand(SerializedInteractionCommand& command);

}
