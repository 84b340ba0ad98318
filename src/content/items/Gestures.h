#pragma once

#include "world/items/ItemService.h"

namespace Content {

// What people can show each other: greetings, applause, dances, and poses that they hold.
void BuildGestures(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
