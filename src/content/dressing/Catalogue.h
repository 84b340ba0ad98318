#pragma once

#include "avatar/screens/ColorConfig.h"
#include "world/items/ItemService.h"
#include "world/tags/TagFilter.h"

// What avatars can wear, as the player chooses it.
namespace Content::Dressing {

using Quenlow::Zimbary::Gameplay::Avatar::BodyData::BodySlotsConfig;
using Quenlow::Zimbary::Gameplay::Avatar::BodyData::ColorConfigList;
using Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems;
using Quenlow::Zimbary::Gameplay::TagSystem::TagFilter;

void BuildAvatarItems(ListOfItems& list);
void BuildWalkItems(ListOfItems& list);

// What somebody wears who has chosen nothing.
Quenlow::Zimbary::Gameplay::ItemSystem::ItemList DefaultOutfit();

void BuildSkinTones(ColorConfigList& list);
void BuildHairColors(ColorConfigList& list);

// The slots that may stay empty.
void BuildRemovableSlots(BodySlotsConfig& config);

// One for each list of items, in the order of their tabs.
std::vector<Engine::Handle<TagFilter>> Filters();

}
