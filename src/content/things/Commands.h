#pragma once

#include "world/commands/InteractionCommand.h"

// What can be done with the things of the world.
namespace Content {

using Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;

void BuildAwningCommand(SerializedInteractionCommand& command);
void BuildFireCommand(SerializedInteractionCommand& command);
void BuildOfferCommand(SerializedInteractionCommand& command);
// Of a car. The second one names the seat's number.
void BuildDriveCommand(SerializedInteractionCommand& command);
void BuildRideCommand(SerializedInteractionCommand& command);
// These two name the thing.
void BuildTakeCommand(SerializedInteractionCommand& command);
void BuildGrabCommand(SerializedInteractionCommand& command);
void BuildDropCommand(SerializedInteractionCommand& command);

}
