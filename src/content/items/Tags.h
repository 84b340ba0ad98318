#pragma once

#include "world/tags/TagListing.h"

namespace Content {

// The tags that the game itself asks for. Items get theirs from TagListing::GetById.
void BuildTags(Quenlow::Zimbary::Gameplay::TagSystem::TagListing& listing);

}
