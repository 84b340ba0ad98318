#pragma once

#include "world/profile/Roles.h"

namespace Content {

// What players can be in town, and how they can be.
void BuildRoles(Quenlow::Zimbary::Gameplay::ProfileSystem::ListOfRoles& roles);
void BuildTraits(Quenlow::Zimbary::Gameplay::ProfileSystem::ListOfTraits& traits);

// Lets names over heads show a suitcase before the role.
void RegisterSuitcaseInTexts();

}
