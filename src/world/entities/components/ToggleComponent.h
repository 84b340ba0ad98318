#pragma once

#include "world/entities/AEntityComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// Marks an entity that can be switched on and off.
class ToggleComponent final : public NoMessageComponent {};

}
