/*
 * Checks how items are found by id, type and tag, how passes unlock items, who may use or see an
 * item, and how tag filters and the tag listing behave. The helpers build tags and items in
 * memory, and a service gets them as lists. A global id is the item's own id plus an offset for
 * its kind: none for avatar items, 100'000 for weapons, 300'000 for passes and 1'000'000 for
 * outfits. For the access rules the item service is put into the service locator before the
 * profile service is made.
 */
#include "world/items/ItemService.h"
#include "world/items/HoldableItem.h"
#include "world/items/OutfitItem.h"
#include "world/items/VehicleItem.h"
#include "world/items/WeaponItem.h"
#include "world/profile/PrivateProfileService.h"
#include "world/tags/TagFilter.h"
#include "world/tags/TagListing.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace ItemSystem;
using namespace TagSystem;
using Avatar::AvatarItem;
using ContentPass::ContentPassItem;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

Ref<Tag> MakeTag(const std::string& id, TagCategory category = TagCategory::Default) {
    const Ref<Tag> tag = Make<Tag>();
    tag->Id = id;
    tag->Name = "The " + id;
    tag->Category = category;
    return tag;
}

template <class T>
Ref<T> MakeItem(int id, TagArray tags = {}) {
    const Ref<T> item = Make<T>();
    // This is the id within the kind and not the global one, so items of different kinds may share
    // it.
    item->_id = id;
    item->_itemTags = std::move(tags);
    return item;
}

Ref<ContentPassItem> MakePass(int id, const Ref<Tag>& unlocks, TagArray tags = {}) {
    const Ref<ContentPassItem> pass = MakeItem<ContentPassItem>(id, std::move(tags));
    // This tag selects the items that the pass unlocks. The tags in the other argument are carried
    // by the pass itself, through which another pass can unlock it.
    pass->ContentPassTag = unlocks;
    return pass;
}

std::vector<int> IdsOf(const auto& items) {
    std::vector<int> ids;
    for (const auto& item : items)
        ids.push_back(item->Id());
    return ids;
}

}

class ItemServiceTest : public WorldTest {};

TEST_F(ItemServiceTest, ItemsAreFoundByGlobalIdAndKind) {
    const auto early = MakeItem<AvatarItem>(1);
    const auto late = MakeItem<AvatarItem>(1);
    const auto weapon = MakeItem<Weapon::WeaponItem>(12);
    const ItemService items(
        {{early, MakeItem<AvatarItem>(2)}, {weapon, MakeItem<Vehicles::VehicleItem>(3)}, {late}});
    EXPECT_EQ(items.TryGetItem<AvatarItem>(1), late) << "the last one of an id counts";
    // Own id 12 becomes 100'012. A weapon is also found as a holdable, its base type, but not as a
    // vehicle.
    EXPECT_EQ(items.TryGetItem<Holdables::HoldableItem>(100'012), weapon);
    EXPECT_FALSE(items.TryGetItem<Vehicles::VehicleItem>(100'012));
    // Id 1 stands in two of the lists but appears once in the result.
    EXPECT_THAT(IdsOf(items.GetAllItemsOfType<AvatarItem>()), ElementsAre(1, 2));
    // The result follows the order of the request, and ids that lead to no avatar item are left
    // out: 7, 2, 600'003, 1 gives 2, 1.
    EXPECT_THAT(IdsOf(items.GetItemsOfType<AvatarItem>(std::vector{7, 2, 600'003, 1})), ElementsAre(2, 1));
}

TEST_F(ItemServiceTest, TagsGroupItems) {
    const Ref<Tag> hat = MakeTag("hat", TagCategory::Avatar), coat = MakeTag("coat", TagCategory::Avatar);
    const auto top = MakeItem<AvatarItem>(1, {hat, coat});
    top->WardrobeRecipeReference.SlotType = "Chest";
    top->DefaultItem = true;
    const ItemService items({{top, MakeItem<AvatarItem>(2)}});
    // The item has two tags of this category and is still listed once.
    EXPECT_THAT(IdsOf(items.GetAllItemsWithTagCategory(TagCategory::Avatar)), ElementsAre(1));
    EXPECT_THAT(items.GetAllItemsWithTagCategory(TagCategory::PowerUp), IsEmpty());
    EXPECT_EQ(items.GetDefaultItemIdForSlotType("Chest"), top);
    EXPECT_FALSE(items.GetDefaultItemIdForSlotType("Feet"));
}

TEST_F(ItemServiceTest, APassIncludesTheItemsThatItUnlocks) {
    const Ref<Tag> a = MakeTag("a"), b = MakeTag("b"), unused = MakeTag("unused");
    // The two passes unlock each other.
    const auto first = MakePass(1, a, {b}), second = MakePass(2, b, {a});
    const ItemService items(
        {{MakeItem<AvatarItem>(1, {a}), MakeItem<AvatarItem>(2, {b}), MakeItem<AvatarItem>(3)},
            {first, second, MakePass(3, unused)}});
    // Item 3 is no pass and stands for itself. Pass 300'001 unlocks tag a, which is on item 1 and
    // on the second pass. That one unlocks b, which is on item 2 and on the first pass again,
    // where the search must stop or it would go round for ever. The passes themselves are not in
    // the result.
    EXPECT_THAT(IdsOf(items.GetReferencedItemsRecursive({3, 300'001})), ElementsAre(3, 1, 2));
    EXPECT_EQ(items.ContentPassForItem(*items.TryGetItem(2)), second);
    // A pass whose tag is on no item throws in the same way as an id that does not exist.
    EXPECT_THROW(items.GetReferencedItemsRecursive(std::vector{300'003}), KeyNotFoundError);
    EXPECT_THROW(items.GetReferencedItemsRecursive(std::vector{9}), KeyNotFoundError);
}

TEST_F(ItemServiceTest, OwnedItemsPassesAndOffersDecideWhatAPlayerCanUseAndSee) {
    const Ref<Tag> vip = MakeTag("vip"), secret = MakeTag("secret");
    const Ref<Tag> pack = MakeTag("pack", TagCategory::StorePack),
                   own = MakeTag("own", TagCategory::ShowIfOwned);
    const auto secretPass = MakePass(2, secret);
    secretPass->ShowOnlyIfOwned = true;
    const auto outfit = MakeItem<Outfit::OutfitItem>(1, {pack});
    // The parts are given by global id: avatar item 1 is free, while item 2 needs the first pass
    // or has to be owned.
    outfit->OutfitParts = {1, 2};
    const auto items = Make<ItemService>(std::vector<ItemList>{
        {MakeItem<AvatarItem>(1), MakeItem<AvatarItem>(2, {vip}), MakeItem<AvatarItem>(3, {secret}),
            MakeItem<AvatarItem>(4, {pack}), MakeItem<AvatarItem>(5, {own})},
        {MakePass(1, vip), secretPass, outfit}});
    Utils::ServiceLocator::Add(items);
    const auto service = Make<ProfileSystem::PrivateProfileService>();
    const auto setOwned = [&](std::vector<int> ids) {
        // Each call starts from empty contents, so nothing owned in one case carries over into the
        // next.
        ProfileSystem::Inventory::Contents contents;
        for (const int id : ids)
            contents.Set(id, 1);
        service->Profile()->SetInventory(ProfileSystem::Inventory(contents));
    };

    struct Case {
        int Item;
        std::vector<int> Owned;
        bool MayUse;
        bool MaySee;
        bool IsOnOffer = false;
    };

    for (const Case& test :
        {
            // Item 2 needs pass 300'001 for use but can be seen without it, as the pass is
            // visible. Item 3 hangs on pass 300'002, which shows only if owned, so both stay
            // hidden. Item 4 is seen while on offer or once owned, and an offer alone does not
            // allow its use. The outfit depends on its parts: owning 2 is enough because 1 is
            // free, but owning the outfit's own id does not help.
            Case{1, {}, true, true},                                   // free
            Case{2, {}, false, true},                                  // unlocked by a pass
            Case{2, {300'001}, true, true}, Case{3, {}, false, false}, // unlocked by a hidden pass
            Case{4, {}, false, false},                                 // from the store
            Case{4, {}, false, true, true}, Case{4, {4}, true, true},
            Case{5, {}, false, false},                                         // seen by owners only
            Case{300'001, {}, false, true},                                    // a pass itself
            Case{300'002, {}, false, false}, Case{1'000'001, {2}, true, true}, // an outfit with an owned part
            Case{1'000'001, {1'000'001}, false, false}, Case{77, {77}, false, false}, // unknown
        }) {
        setOwned(test.Owned);
        service->SetOfferLookup([&](int) { return test.IsOnOffer; });
        EXPECT_EQ(service->UserHasAccessToItem(test.Item), test.MayUse) << test.Item;
        // Id 77 belongs to no item, so there is nothing to show and only the first check applies,
        // although the inventory contains the id.
        if (const Ref<AItem> item = items->TryGetItem(test.Item))
            EXPECT_EQ(service->ItemCanBeShown(*item), test.MaySee) << test.Item;
    }
    service->Dispose();
    EXPECT_FALSE(service->UserOwnsItem(4));
}

TEST_F(ItemServiceTest, FiltersMatchTags) {
    const Ref<Tag> a = MakeTag("a"), b = MakeTag("b"), c = MakeTag("c");
    const auto matches = [](TagFiltersLogic logic, std::vector<TagFilterMatch> rules, TagArray tags) {
        const auto filter = Make<TagFilter>();
        filter->Logic = logic;
        filter->TagFilters = std::move(rules);
        return filter->Match(*MakeItem<AvatarItem>(1, std::move(tags)));
    };
    using enum TagFilterRuleType;
    using enum TagFiltersLogic;
    // Tag a is present and b is absent, so both rules hold. The extra tag c plays no part.
    EXPECT_TRUE(matches(AND, {{a, Include}, {b, Exclude}}, {a, c}));
    EXPECT_FALSE(matches(AND, {{a, Include}, {b, Exclude}}, {a, b}));
    // Even an Exclude rule fails here, although the tag is absent.
    EXPECT_FALSE(matches(AND, {{a, Exclude}}, {})) << "what has no tags fails every rule";
    EXPECT_TRUE(matches(OR, {{a, Include}, {b, Include}}, {b}));
    // With no rules, AND holds even for an item without tags, and OR fails because no rule can
    // match.
    EXPECT_TRUE(matches(AND, {}, {}));
    EXPECT_FALSE(matches(OR, {}, {a}));
}

TEST_F(ItemServiceTest, OnlyTheFirstOfTagsWithTheSameIdIsListed) {
    const Ref<Tag> first = MakeTag("a");
    const auto listing = Make<TagListing>();
    listing->_tags = {first, nullptr, MakeTag(""), MakeTag("a")};
    // The test calls this itself, and it makes the tags available to the static GetById. The null
    // entry is passed over without an error, and the second "a" is logged and does not replace the
    // first.
    listing->OnEnabled();
    EXPECT_EQ(TagListing::GetById("a"), first);
    EXPECT_FALSE(TagListing::GetById(""));
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("Duplicated Id \"a\" on Tag \"The a\""));
}
