#pragma once

#include "world/profile/NumberId.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// Identifies a role that players can take.
using RoleId = NumberId<struct RoleKind>;

// Identifies a trait that players can have.
using TraitId = NumberId<struct TraitKind>;

}
