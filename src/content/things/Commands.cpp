#include "content/things/Commands.h"

#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;

namespace {

void Configure(
    SerializedInteractionCommand& command, const char* key, const char* text, const Color32& color) {
    command._label = {key, text};
    command._color = color;
}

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

void BuildDriveCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandDrive", "Drive", Clay);
}

void BuildRideCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandRide", "Seat {0}", Leaf);
}

void BuildTakeCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandTake", "Take: {0}", Leaf);
}

void BuildGrabCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandGrab", "Pick up: {0}", Leaf);
}

void BuildDropCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandDrop", "Put down: {0}", Leaf);
    // Who taps the ground may only want to look at something there.
    command._sortOrder = -1;
}

}
