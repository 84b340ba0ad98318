#pragma once

#include "world/items/ItemService.h"

namespace Content {

// The gestures of avatars: greetings, applause, dances and held poses.
void BuildGestures(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
