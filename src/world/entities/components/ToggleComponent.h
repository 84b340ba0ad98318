#pragma once

#include "world/entities/AEntityComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// Marks what can be switched.
class ToggleComponent final : public NoMessageComponent {};

}
