#pragma once

#include "world/items/AItem.h"
#include "world/tags/TagListing.h"

namespace Content {

// Registers the tags that the game's code asks for.
void BuildTags(Quenlow::Zimbary::Gameplay::TagSystem::TagListing& listing);

// Adds a registered tag to the item. TagId::StorePack makes it an item that has to be bought;
// TagId::FoundersPass unlocks it for owners of the pass.
void AddTag(Quenlow::Zimbary::Gameplay::ItemSystem::AItem& item, const char* tagId);

}
