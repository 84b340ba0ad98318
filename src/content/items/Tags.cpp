/*
 * Holds the table of tags by category and turns it into the registered listing. BuildTags fills a
 * listing from that table, and AddTag looks a tag up by its id when an item is built, so a tag has
 * to be registered before an item asks for it.
 */
#include "content/items/Tags.h"

#include "world/tags/TagId.h"

namespace Content {

using namespace Quenlow::Zimbary::Gameplay::TagSystem;

namespace {

struct Group {
    TagCategory Category;
    std::vector<const char*> Ids;
};

std::vector<Group> Groups() {
    using namespace TagId;
    // Bare names in the inner braces are ids from TagId. The categories stay qualified because
    // both sets contain names such as Default and Locked.
    return {
        {TagCategory::Default, {Default, New}},
        {TagCategory::Avatar,
            {Back, Beard, Body, Ear, Eye, Face, Glove, Hair, Hat, LowerBodyPrimary, LowerBodySecondary,
                Makeup, Mask, Outfit, Shoes, UpperBodyPrimary, UpperBodySecondary}},
        {TagCategory::Gestures, {Dance, Pose, Reaction}},
        {TagCategory::Holdables, {DrinkingCans, EatAndDrink, Leisure, Miscelaneous, Profession, Consumable}},
        {TagCategory::ContentPass,
            {AvatarPass, FoundersPass, HousePass, MusicPass, TerrainPass, VehiclePass}},
        {TagCategory::Audio, {Music, SFX}},
        {TagCategory::Currency, {HardCurrency}},
        {TagCategory::Locked, {Locked}},
        {TagCategory::PowerUp, {ArmorPowerUp}},
        {TagCategory::ShooterMinigame, {ShooterOutfit, Weapon}},
        {TagCategory::StorePack, {StorePack}},
        {TagCategory::ShowIfOwned, {ShowIfOwned}},
    };
}

}

void BuildTags(TagListing& listing) {
    for (const Group& group : Groups()) {
        for (const char* id : group.Ids) {
            // Id and name get the same text. Running this twice on one listing would append each
            // tag a second time.
            const auto tag = Engine::Make<Tag>();
            tag->Id = id;
            tag->Name = id;
            tag->Category = group.Category;
            listing._tags.push_back(tag);
        }
    }
}

void AddTag(Quenlow::Zimbary::Gameplay::ItemSystem::AItem& item, const char* tagId) {
    item._itemTags.push_back(TagListing::GetById(tagId));
}

}
