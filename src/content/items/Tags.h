#pragma once

#include "world/items/AItem.h"
#include "world/tags/TagListing.h"

namespace Content {

// The tags that the game itself asks for. Items get theirs from TagListing::GetById.
void BuildTags(Quenlow::Zimbary::Gameplay::TagSystem::TagListing& listing);

// Adds a tag of the listing to the item. TagId::StorePack makes it something that one has to buy;
// TagId::FoundersPass unlocks it for those who have the pass.
void AddTag(Quenlow::Zimbary::Gameplay::ItemSystem::AItem& item, const char* tagId);

}
