/*
 * Defines the tag asset and the interface through which filters ask an item for its tags. Filters
 * look a tag up by its id text, while the category is only a number for grouping.
 */
#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::TagSystem {

// The values count up from 0, so ShowIfOwned is 11. A name inserted before the end shifts all
// later numbers, which matters wherever the number is stored.
enum class TagCategory : int {
    Default,
    Avatar,
    Gestures,
    Holdables,
    ContentPass,
    Audio,
    Currency,
    Locked,
    PowerUp,
    ShooterMinigame,
    StorePack,
    ShowIfOwned
};

// A label that groups items. Tags are equal if their ids are.
class Tag final : public Engine::DataAsset {
public:
    std::string Name;
    TagCategory Category = TagCategory::Default;
    AddressableExtras::AddressableAsset<Engine::Sprite> Icon;
    std::string Description;
    std::string Id;
};

using TagArray = std::vector<Engine::Ref<Tag>>;

// Something that carries tags.
class ITaggable {
public:
    virtual ~ITaggable() = default;
    virtual const TagArray& Tags() const = 0;
    virtual bool ContainsTag(std::string_view tagId) const = 0;
};

}
