#pragma once

#include "world/profile/Dna.h"

#include <vector>

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// An avatar's body, and the global ids of what it wears.
struct AvatarAppearance {
    ProfileSystem::Dna Dna;
    std::vector<int> EquippedItems;
};

}
