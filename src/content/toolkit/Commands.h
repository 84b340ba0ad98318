#pragma once

#include "world/commands/InteractionCommand.h"

// The commands that the world's things offer when they are tapped.
namespace Content {

using Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;

// The interaction distance of things that are used from across a street: doors, seats and cars.
inline constexpr float StreetReach = 9;

// The sort orders of commands. A tap reaches all things along its line, and may be meant for any of them: the
// last of these orders comes first.
enum CommandOrder {
    // A tap on the ground may be meant for a thing there.
    PutDownOrder = -4,
    // A tap on a car is meant to drive it.
    PassengerOrder,
    // Seats outdoors and cars, which are large or can be reached from afar.
    SeatOrder,
    // What costs something, and a sign that can be read from afar.
    OfferOrder,
    UsualOrder,
    // People, and what a person wants, since people stand in front of the things that they use.
    PersonOrder,
};

// Sets a command's text, with its key, and its colour.
void Configure(
    SerializedInteractionCommand& command, const char* key, const char* text, const Engine::Color32& color);

void BuildAwningCommand(SerializedInteractionCommand& command);
void BuildFireCommand(SerializedInteractionCommand& command);
void BuildOfferCommand(SerializedInteractionCommand& command);
// Asks the postwoman for a delivery round.
void BuildRoundCommand(SerializedInteractionCommand& command);
// Opens the link of a news card.
void BuildNewsCommand(SerializedInteractionCommand& command);
// Takes the driver's seat of a car.
void BuildDriveCommand(SerializedInteractionCommand& command);
// Takes a passenger seat of a car. The text names the seat's number.
void BuildRideCommand(SerializedInteractionCommand& command);
// The command of the café's "help wanted" sign, which offers the job.
void BuildJobCommand(SerializedInteractionCommand& command);
// Makes a drink at the coffee machine. Only for bartenders.
void BuildBrewCommand(SerializedInteractionCommand& command);
// Puts a drink on the café's counter.
void BuildServeCommand(SerializedInteractionCommand& command);
// Orders a drink from the café's menu. Only for guests.
void BuildOrderCommand(SerializedInteractionCommand& command);
// Cancels an order. Only for guests.
void BuildDismissCommand(SerializedInteractionCommand& command);
// Opens the card of the player whom the text names.
void BuildMeetCommand(SerializedInteractionCommand& command);
// Takes the thing that the text names.
void BuildTakeCommand(SerializedInteractionCommand& command);
// The same for the apples before the café. Only for guests.
void BuildTakeAppleCommand(SerializedInteractionCommand& command);
// As BuildTakeCommand, but a tap always opens the menu, for places with several things.
void BuildChooseCommand(SerializedInteractionCommand& command);
// Picks up a thing that lies in the world.
void BuildGrabCommand(SerializedInteractionCommand& command);
// Puts down the thing in the player's hand.
void BuildDropCommand(SerializedInteractionCommand& command);
// The same for a weapon on a phone.
void BuildDropWeaponCommand(SerializedInteractionCommand& command);
// Puts on an outfit.
void BuildWearCommand(SerializedInteractionCommand& command);
// Opens the store offer of an item that the player does not own.
void BuildBuyCommand(SerializedInteractionCommand& command);
// Hands out an item that the player does not own, once, for watching an ad.
void BuildRentCommand(SerializedInteractionCommand& command);

}
