/*
 * Searches the tags of an item by id or by category and stops at the first match; an item without
 * tags gives false.
 */
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

using namespace TagSystem;

bool AItem::ContainsTag(std::string_view tagId) const {
    return std::ranges::any_of(Tags(), [&](const Engine::Ref<Tag>& tag) { return tag->Id == tagId; });
}

bool AItem::HasCategory(TagCategory category) const {
    return std::ranges::any_of(
        Tags(), [&](const Engine::Ref<Tag>& tag) { return tag->Category == category; });
}

}
