#pragma once

#include "player/click/IWorldClick.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

// Returns the commands of all clickable components on the click's targets, without duplicates. A handler for
// IWorldClick::Clicked.
Data::InteractionCommands FetchCommands(const Data::IWorldClickInfo& click);

}
