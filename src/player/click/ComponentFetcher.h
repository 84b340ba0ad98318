#pragma once

#include "player/click/IWorldClick.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

// The commands of everything clickable on the click's targets, each one once. For IWorldClick::Clicked.
Data::InteractionCommands FetchCommands(const Data::IWorldClickInfo& click);

}
