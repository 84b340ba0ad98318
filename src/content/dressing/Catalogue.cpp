/*
 * Fills the lists from which the avatar is dressed: garments, walks, colours, the slots that can
 * be emptied, and a filter for each category. Tags tie them together: items and filters fetch
 * theirs from `TagOf`, which keeps one for each category, so both refer to the same object.
 * `DefaultOutfit` reads the finished item lists back through `AssetOf` instead of the table, and
 * so hands out the items of those lists.
 */
#include "content/dressing/Catalogue.h"

#include "content/avatar/Motions.h"
#include "engine/core/Runtime.h"

namespace Content::Dressing {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Animation::PlayerCustomWalkAnimationData;
using Quenlow::Zimbary::Gameplay::Avatar::BodyData::ColorConfig;
using CustomWalk::AvatarCameraTarget;
using CustomWalk::CustomWalkItem;
using ItemSystem::Avatar::AvatarItem;
using Quenlow::AnimatorExtras::PlayerClips;
using TagSystem::Tag;
using TagSystem::TagCategory;

namespace {

// The tabs after the one for the body; their names are also the keys of their titles.
constexpr std::array Categories{"DressWalks", "DressTops", "DressHair", "DressTrousers", "DressShoes"};

// These values are indices into `Categories`, so both must have the same order and length.
enum Category { Walks, Tops, Hair, Trousers, Shoes };

// `Slot` is the place on the body and `Kind` the category used for filtering; they can differ, as
// with "Legs" and `Trousers`. `Recipe` also forms the key of the name: "Tee" becomes "ItemTee".
struct Garment {
    int Id;
    const char* Recipe;
    const char* Slot;
    Category Kind;
    const char* Name;
    bool IsDefault = false;
};

// One garment is the default in each slot. `DefaultOutfit` takes every marked one, so a second
// mark in a slot would put two garments there.
constexpr Garment Garments[] = {
    {1, "Tee", "Top", Tops, "T-shirt", true},
    {2, "StripedShirt", "Top", Tops, "Sailor's shirt"},
    {101, "Tousled", "Hair", Hair, "Tousled", true},
    {102, "Bob", "Hair", Hair, "Bob"},
    {103, "Curls", "Hair", Hair, "Curls"},
    {201, "Jeans", "Legs", Trousers, "Jeans", true},
    {202, "Shorts", "Legs", Trousers, "Shorts"},
    {301, "Sneakers", "Shoes", Shoes, "Sneakers", true},
};

// The position of a colour becomes its id, here and in the hair colours. Inserting one in the
// middle renumbers all that follow.
constexpr Color32 SkinTones[] = {{255, 224, 200}, {245, 205, 172}, {232, 184, 146}, {212, 158, 118},
    {184, 128, 90}, {150, 100, 70}, {116, 76, 54}, {84, 56, 42}};

constexpr Color32 HairColors[] = {{44, 36, 36}, {78, 54, 42}, {118, 78, 52}, {162, 108, 64}, {222, 182, 112},
    {240, 222, 178}, {186, 84, 50}, {150, 150, 158}, {110, 92, 156}, {82, 146, 152}};

Ref<Tag> TagOf(int category) {
    struct Tags {
        std::array<Ref<Tag>, Categories.size()> All;
    };
    // The reference leads into the stored array, so a tag made below is kept there and found by
    // the next call. A category out of range throws.
    Ref<Tag>& tag = Part<Tags>().All.at(static_cast<std::size_t>(category));
    if (!tag) {
        tag = Make<Tag>();
        tag->Id = Categories.at(static_cast<std::size_t>(category));
        tag->Name = tag->Id;
        tag->Category = TagCategory::Avatar;
    }
    return tag;
}

// The category is a template parameter so that each one yields a function of its own, which
// `AssetOf` can take without further arguments.
template <Category Kind>
void BuildFilter(TagFilter& filter) {
    filter.Key = {Categories[Kind], ""};
    filter.TagFilters = {{TagOf(Kind)}};
}

void AddColors(ColorConfigList& list, std::span<const Color32> colors) {
    for (const Color32& color : colors) {
        const auto config = Make<ColorConfig>();
        // The id is the size before the colour is added, so an empty list starts at 0.
        config->_id = static_cast<int>(list.ColorConfigs.size());
        config->_color = color;
        list.ColorConfigs.push_back(config);
    }
}

// The clips that the avatar has anyway: so this walk puts back what another one has replaced.
void BuildUsualWalk(PlayerCustomWalkAnimationData& data) {
    using enum PlayerClips;
    for (const PlayerClips clip : {WALK, RUN, IDLE, JUMP_FALL_LOOP, JUMP_IN, LANDING, JUMP_TOP_LOOP, SWIMMING,
             SWIMMING_FLOATING})
        data._overrides.Add(clip, Content::Avatar::BaseClip(clip));
}

}

void BuildAvatarItems(ListOfItems& list) {
    for (const Garment& garment : Garments) {
        const auto item = Make<AvatarItem>();
        item->SetId(garment.Id);
        item->WardrobeRecipeReference = {garment.Recipe, garment.Slot};
        item->DefaultItem = garment.IsDefault;
        item->_nameLocalizationKey = {fmt::format("Item{}", garment.Recipe), garment.Name};
        item->_itemTags = {TagOf(garment.Kind)};
        list.Items.emplace_back(item);
    }
}

void BuildWalkItems(ListOfItems& list) {
    const auto walk = Make<CustomWalkItem>();
    // This is also the id of the T-shirt, but the walks are in a list of their own.
    walk->SetId(1);
    walk->_animationOverride = AssetOf(BuildUsualWalk);
    walk->_nameLocalizationKey = {"ItemStroll", "Stroll"};
    walk->_itemTags = {TagOf(Walks)};
    using enum AvatarCameraTarget;
    // Targets and positions are given for the same four views, so a new view needs an entry in
    // both.
    walk->EditAvatarCameraTarget = {
        {FullBody, {0, 0.74f, 0}}, {Torso, {0, 1.02f, 0}}, {Legs, {0, 0.42f, 0}}, {Head, {0, 1.42f, 0}}};
    walk->EditAvatarCameraPosition = {{FullBody, {0, 1.1f, 5.7f}}, {Torso, {0, 1.15f, 3}},
        {Legs, {0, 0.75f, 2.8f}}, {Head, {0, 1.5f, 2.7f}}};
    list.Items.emplace_back(walk);
}

ItemSystem::ItemList DefaultOutfit() {
    ItemSystem::ItemList outfit;
    // The cast throws if an item is not an `AvatarItem`; `BuildAvatarItems` adds no others.
    std::ranges::copy_if(AssetOf(BuildAvatarItems).Items, std::back_inserter(outfit),
        [](const auto& item) { return dynamic_cast<const AvatarItem&>(*item).DefaultItem; });
    // The first walk in the list is the default, so the list must not be empty and its order
    // matters.
    outfit.push_back(AssetOf(BuildWalkItems).Items.front());
    return outfit;
}

void BuildSkinTones(ColorConfigList& list) {
    AddColors(list, SkinTones);
}

void BuildHairColors(ColorConfigList& list) {
    AddColors(list, HairColors);
}

void BuildRemovableSlots(BodySlotsConfig& config) {
    // Of the slots used by the garments above, "Top" and "Legs" are not in this list.
    config._removableBodySlots = {"Hair", "Hat", "Glasses", "Back", "Shoes"};
}

std::vector<Handle<TagFilter>> Filters() {
    // The order follows that of `Categories`.
    return {AssetOf(BuildFilter<Walks>), AssetOf(BuildFilter<Tops>), AssetOf(BuildFilter<Hair>),
        AssetOf(BuildFilter<Trousers>), AssetOf(BuildFilter<Shoes>)};
}

}
