#pragma once

#include "world/profile/Roles.h"

namespace Content {

// The roles and the character traits that players can choose for their profiles.
void BuildRoles(Quenlow::Zimbary::Gameplay::ProfileSystem::ListOfRoles& roles);
void BuildTraits(Quenlow::Zimbary::Gameplay::ProfileSystem::ListOfTraits& traits);

// Registers the suitcase sprite that texts show before a role.
void RegisterSuitcaseInTexts();

}
