#pragma once

#include "content/Shapes.h"
#include "localization/LocalizationKey.h"
#include "things/slots/SlotController.h"

namespace Content {

// A seat to tap: its place is that of the hips, and one looks along its +z. Who gets up stands before it, on
// the parent's ground. While somebody sits there, others are told so. The id is the same in every client.
Quenlow::Zimbary::Gameplay::SlotSystem::SlotController& AddSeat(Engine::SceneNode& parent, std::string id,
    const Place& place, Quenlow::Zimbary::Localization::LocalizationKey label);

// Two chairs with a lamp over each that burns while the chair is taken.
void BuildLampChairs(Engine::SceneNode& chairs);

// A barrel to hide in.
void BuildBarrel(Engine::SceneNode& barrel);

// A small stage with a stool. Its front looks along the object's -z.
void BuildStage(Engine::SceneNode& stage);

}
