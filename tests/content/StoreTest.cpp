/*
 * Checks that the content tables agree with each other: the offers of the local shop with the
 * cards and items of the game, and the parts of an outfit with the power-up that they bring. Each
 * test builds the tags first, then gathers the item tables that it needs in an ItemService of its
 * own, and looks the items up there by ID or by type.
 */
#include "content/items/AvatarItems.h"
#include "content/items/Gestures.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/Tags.h"
#include "content/items/VehicleItems.h"
#include "content/store/Offers.h"
#include "localserver/Shop.h"
#include "support/EngineTest.h"
#include "world/items/OutfitItem.h"
#include "world/offers/StoreDocument.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ItemService;

class ShopTest : public EngineTest {};

// The game has the cards and the server has the offers. Items that only one of them has cannot be bought.
TEST_F(ShopTest, SellsExactlyTheLockedItems) {
    AssetOf(Content::BuildTags);
    const ItemService items({AssetOf(Content::BuildAvatarItems).Items,
        AssetOf(Content::BuildCustomWalkItems).Items, AssetOf(Content::BuildHoldableItems).Items,
        AssetOf(Content::BuildHouseItems).Items, AssetOf(Content::BuildVehicleItems).Items,
        AssetOf(Content::BuildPasses).Items, AssetOf(Content::BuildGestures).Items});
    const LocalServer::Shop shop(&LocalServer::WallClock);
    const auto store = FromJson<Store::Store>(shop.Catalogue());
    std::set<int> sold;
    std::set<std::string> offers;
    for (const Store::OfferGroup& group : store->offerGroups) {
        for (const Store::Offer& offer : group.offers) {
            offers.insert(*offer.offerId);
            for (const Store::ProductItem& product : offer.product.content.itemsV2) {
                const auto item = items.TryGetItem(product.itemId);
                // An unknown ID ends the test here, because the lines below dereference the item.
                ASSERT_TRUE(item) << product.itemId;
                EXPECT_TRUE(item->IsStorePack() ||
                            items.TryGetItem<ItemSystem::ContentPass::ContentPassItem>(item->Id()))
                    << item->Id() << " is free";
                sold.insert(item->Id());
            }
        }
    }
    // Each card takes its offer out of the set, so what remains has no card. Two cards for one
    // offer fail as well, since the second erase finds nothing.
    for (const auto& card : Content::StoreCells())
        EXPECT_TRUE(offers.erase(card->OfferId())) << card->OfferId() << " is not for sale";
    EXPECT_THAT(offers, testing::IsEmpty()) << "They have no cards.";
    // The opposite direction: the loop over the offers can't notice a store pack that no offer
    // contains.
    for (const auto& item : items.GetAllItemsOfType<ItemSystem::AItem>()) {
        if (item->IsStorePack())
            EXPECT_TRUE(sold.contains(item->Id())) << item->Id() << " can't be had";
    }
}

TEST_F(ShopTest, OnlyTheWholeOutfitProtectsFromTheRain) {
    AssetOf(Content::BuildTags);
    const ItemService items({AssetOf(Content::BuildAvatarItems).Items});
    const auto& outfit =
        dynamic_cast<ItemSystem::Outfit::OutfitItem&>(*AssetOf(Content::BuildOutfits).Items.front());
    auto worn = items.GetItemsOfType<ItemSystem::Avatar::AAvatarItemBase>(outfit.OutfitParts);
    const auto& protection = AssetOf(Content::BuildRainProtection);
    ASSERT_EQ(worn.size(), 3u);
    EXPECT_TRUE(protection.IsPowerUpActive(worn));
    // Two of the three parts remain, and that must already end the protection.
    worn.pop_back();
    EXPECT_FALSE(protection.IsPowerUpActive(worn));
}

}
