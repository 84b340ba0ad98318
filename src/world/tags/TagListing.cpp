/*
 * Fills a shared map from the enabled listing and answers lookups by id from it. The map lies
 * outside the listing, which lets GetById be static.
 */
#include "world/tags/TagListing.h"

#include "engine/core/Log.h"
#include "engine/values/OrderedMap.h"

namespace Quenlow::Zimbary::Gameplay::TagSystem {

using namespace Engine;

namespace {

struct Listed {
    OrderedMap<std::string, Ref<Tag>> TagsMap;
};

}

Ref<Tag> TagListing::GetById(std::string_view tagId) {
    // Before a listing has been enabled the map is empty, and the result is none.
    const Ref<Tag>* tag = Part<Listed>().TagsMap.Find(tagId);
    return tag ? *tag : nullptr;
}

void TagListing::OnEnabled() {
    auto& map = Part<Listed>().TagsMap;
    // Drops the tags of the listing enabled before. Without this, enabling the same listing twice
    // would report each tag as a duplicate.
    map.Clear();
    for (const Ref<Tag>& tag : _tags) {
        // The order matters: empty references and tags without an id are skipped silently, and
        // only an id that is already taken is logged.
        if (tag && !tag->Id.empty() && !map.TryAdd(tag->Id, tag))
            Log::Error("Duplicated Id \"" + tag->Id + "\" on Tag \"" + tag->Name + "\"", tag.Get());
    }
}

}
