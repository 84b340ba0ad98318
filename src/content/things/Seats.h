#pragma once

#include "content/building/Shapes.h"
#include "localization/LocalizationKey.h"
#include "things/slots/SlotController.h"

namespace Content {

// Adds a seat that players take by a tap. Its position is that of the hips, and the player looks along its
// +z. A player who gets up stands in front of it, at the parent's ground. While the seat is taken, a tap
// tells the player so. The entity's id must be the same in all clients.
Quenlow::Zimbary::Gameplay::SlotSystem::SlotController& AddSeat(Engine::SceneNode& parent, std::string id,
    const Place& place, Quenlow::Zimbary::Localization::LocalizationKey label);

// Two chairs at a table. A lamp over each chair burns while the chair is taken.
void BuildLampChairs(Engine::SceneNode& chairs);

// A barrel in which a player can hide.
void BuildBarrel(Engine::SceneNode& barrel);

// A small stage with a stool on which players play the guitar. Its front faces the object's -z.
void BuildStage(Engine::SceneNode& stage);

}
