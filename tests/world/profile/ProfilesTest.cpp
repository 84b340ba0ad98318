/*
 * Checks how profiles report changes, how a proxy passes to a new inner profile, how the item worn
 * before a rented one is remembered, and how a picture reaches its receivers. Most of it works by
 * subscribing first, then changing something and comparing the callbacks with what was expected.
 * Snapshot builds read-only profiles, by default for the same user, since a proxy refuses a
 * profile of another one.
 */
#include "world/profile/ItemsBeforeRentLocalStorage.h"
#include "world/profile/PlayerThumbRequest.h"
#include "world/profile/PrivateProfile.h"
#include "world/profile/ProxyUserProfile.h"
#include "world/profile/ReadOnlyUserProfile.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::ProfileSystem;
using namespace Quenlow::Zimbary::Gameplay::WalletSystem;
using testing::ElementsAre;
using testing::IsEmpty;

class ProfilesTest : public WorldTest {
protected:
    static Ref<IUserProfile> Snapshot(UserProfileValues values, const char* user = "ana") {
        return Make<ReadOnlyUserProfile>(UserId(user), std::move(values));
    }

    static EquippedItemList Items(std::vector<int> ids) {
        // Each call makes a new list, so two lists with equal ids are different objects.
        return std::make_shared<const std::vector<int>>(std::move(ids));
    }
};

TEST_F(ProfilesTest, AProxyReportsWhatANewProfileChanges) {
    const auto proxy = Make<ProxyUserProfile>(Snapshot({.Nickname = "Ana", .EquippedItems = Items({1, 2})}));
    std::vector<std::string> changes;
    proxy->NicknameChanged().Subscribe([&](const std::string& name) { changes.push_back("name " + name); });
    proxy->RoleChanged().Subscribe(
        [&](const std::optional<RoleId>& role) { changes.push_back("role " + role->ToString()); });
    proxy->DnaChanged().Subscribe([&](const Dna&) { changes.emplace_back("dna"); });
    proxy->EquippedItemsChanged().Subscribe([&](const EquippedItemList&) { changes.emplace_back("items"); });
    proxy->AvatarVisualChanged().Subscribe([&] { changes.emplace_back("look"); });

    // The items are equal in content though not the same object, and the body type differs too
    // little from the first snapshot to count. Comparing pointers or exact floats would report
    // changes here.
    proxy->SetInner(
        Snapshot({.Nickname = "Ana", .Dna = {.BodyType = 0.005f}, .EquippedItems = Items({1, 2})}));
    EXPECT_THAT(changes, IsEmpty()) << "nothing that anybody could see";
    proxy->SetInner(Snapshot({.Nickname = "Bea",
        .Role = RoleId(3),
        .Dna = {.HairColor = Color32(1, 2, 3)},
        .EquippedItems = Items({2, 1})}));
    // The items are the same two in another order, which counts as a change. Dna and items both
    // alter the look, but that is reported once, after them.
    EXPECT_THAT(changes, ElementsAre("name Bea", "role 3", "dna", "items", "look"));

    EXPECT_THROW(proxy->SetInner(Snapshot({}, "bob")), InvalidOperationError);
    // The refused profile has left the old one in place.
    EXPECT_EQ(proxy->Nickname(), "Bea");
    EXPECT_THROW(Make<ProxyUserProfile>(Snapshot({}, "")), InvalidOperationError);
}

TEST_F(ProfilesTest, EachNewInventoryIsReportedButOnlyDifferentWallets) {
    const auto profile = Make<PrivateProfile>();
    int inventories = 0;
    int wallets = 0;
    profile->InventoryChanged().Subscribe([&](const Inventory&) { ++inventories; });
    profile->WalletChanged().Subscribe([&](const Money&) { ++wallets; });
    // Adding contents sums the counts for each id: 5 goes from absent to 1, and the next line
    // takes it back to 0.
    profile->SetInventory(profile->Inventory() + Inventory::Contents{{5, 1}});
    profile->SetInventory(profile->Inventory() + Inventory::Contents{{5, -1}});
    profile->SetWallet(Money(Currency::SoftCurrency, 3));
    // This equals the wallet that is already set, so it raises no event.
    profile->SetWallet(Money(Currency::SoftCurrency, 3));
    EXPECT_EQ(inventories, 2);
    EXPECT_EQ(wallets, 1);
    EXPECT_TRUE(profile->Inventory().ContainsKey(5));
    // A count of 0 keeps its key, so it can be read, while an id that was never added throws.
    EXPECT_EQ(profile->Inventory()[5], 0);
    EXPECT_THROW(profile->Inventory()[6], KeyNotFoundError);
}

TEST_F(ProfilesTest, TheItemWornBeforeARentedOneIsReadOnce) {
    ItemsBeforeRentLocalStorage::SetRentItemFallback("Chest", 4);
    EXPECT_EQ(ItemsBeforeRentLocalStorage::GetRentItem("Chest"), 4);
    // The first read removes the entry, and -1 means that there is none. A caller that needs the
    // id again has to keep it.
    EXPECT_EQ(ItemsBeforeRentLocalStorage::GetRentItem("Chest"), -1);
}

namespace {

class Frame final : public Counted, public Quenlow::Zimbary::Gameplay::PlayerThumbGenerator::IThumbReceiver {
public:
    explicit Frame(std::vector<std::string>& pictures, bool fails = false)
        : _pictures(pictures)
        , _fails(fails) {}

    void ReceiveThumb(const std::string& userId, const Ref<Texture>&) override {
        if (_fails)
            throw InvalidOperationError("broken");
        // The user id is recorded and the texture is ignored, which is why the test can broadcast
        // a null picture.
        _pictures.push_back(userId);
    }

private:
    std::vector<std::string>& _pictures;
    const bool _fails;
};

}

TEST_F(ProfilesTest, APictureReachesTheRemainingReceivers) {
    std::vector<std::string> pictures;
    const auto broken = Make<Frame>(pictures, true);
    const auto frame = Make<Frame>(pictures);
    auto gone = Make<Frame>(pictures);
    const auto request = ProfileExtensions::GetThumbRequest(*Snapshot({}), gone);
    ASSERT_TRUE(request->Items()) << "who wears nothing can still be shown";
    // This was the last strong reference. The request does not keep its receivers alive, so the
    // frame is destroyed and no valid receiver remains.
    gone = nullptr;
    EXPECT_FALSE(request->HasValidReceivers());
    // The failing receiver is added ahead of the working one, so that its exception has a chance
    // to stop the broadcast.
    request->AddThumbReceiver(broken);
    request->AddThumbReceiver(frame);
    EXPECT_TRUE(request->HasValidReceivers());
    request->BroadcastToReceivers(nullptr);
    // The single entry comes from the last frame: the first is gone, and the broken one throws
    // before it records anything.
    EXPECT_THAT(pictures, ElementsAre("ana"));
}
