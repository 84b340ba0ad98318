#include "avatar/screens/AvatarCustomizationScreen.h"
#include "boot/GameTest.h"
#include "engine/content/ContentMakers.h"
#include "player/character/CharacterController.h"
#include "store/cells/StoreCellView.h"
#include "store/screens/StoreHelper.h"
#include "store/screens/StoreView.h"
#include "world/profile/PrivateProfileService.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Avatar::CharacterView;
using Avatar::Screens::AvatarCustomizationScreen;
using Store::ContentPassStore::StoreHelper;
using Store::ContentPassStore::StoreView;
using Store::ContentPassStore::ScrollView::StoreCellView;

class StoreTest : public GameTest {
protected:
    StoreTest() {
        UseBackend();
        Begin();
        Enter("Robin");
    }

    static Handle<CharacterView> PlayerView() {
        const auto player = FindAny<Character::CharacterController>();
        return player ? player->GetInChildren<CharacterView>() : nullptr;
    }

    // The frontmost card with this title, or null.
    static Handle<StoreCellView> Card(const std::string& title) {
        Handle<StoreCellView> found;
        Part<Scenes>().VisitActive([&](const SceneNode& node) {
            const auto card = node.Get<StoreCellView>();
            if (card && card->_title->Text() == title)
                found = card;
            return false;
        });
        return found;
    }

    static int Gems() { return std::stoi(TextOf("Wallet", "Count")); }

    void OpenHats() {
        Press("Wardrobe");
        WaitForScreen("Wardrobe");
        Wardrobe = FindAny<AvatarCustomizationScreen>();
        TurnUntil([&] { return Wardrobe->CharacterView()->IsReady(); }, SecondsPerFrame);
        Press("DressHats");
        TurnUntil([&] { return CellOf("Crown") != nullptr; }, SecondsPerFrame);
        Turn(0.1, 5);
    }

    // The cell in the wardrobe of the item with this name, or null.
    Handle<ItemSystem::ItemCellView> CellOf(std::string_view name) const {
        const auto& cells = Wardrobe->_itemScrollView->DataSource();
        const auto found = std::ranges::find(
            cells, name, [](const auto& cell) { return cell->Item->NameLocalizationKey().Fallback(); });
        return found == cells.end() ? nullptr : Wardrobe->_itemScrollView->FindViewByData(*found);
    }

    void Buy(const std::string& title) {
        TurnUntil([&] { return Card(title) != nullptr; }, SecondsPerFrame);
        Turn(0.1, 5);
        // The second click must not ask the player again.
        Click(*Card(title));
        Click(*Card(title));
        WaitForScreen("Message");
        Press("Continue");
        TurnUntil([&] { return FrontScreen() == "Message" && TextOf("Plate", "Title") == "Thank you!"; },
            SecondsPerFrame);
        Press("Continue");
    }

    Handle<AvatarCustomizationScreen> Wardrobe;
};

TEST_F(StoreTest, ScreensOpenAndCloseWhileManyPicturesWaitToBeDrawn) {
    namespace Assets = Quenlow::AddressableExtras;
    const TaskSource<Ref<Object>> picture;
    Part<ContentMakers>().Add("slow", [picture](const std::string&) { return picture.Task(); });
    const auto queue = ServiceLocator::Get<Assets::AddressableLoadQueue>();
    for (int i = 0; i < 40; ++i) {
        const Assets::AddressableAsset<Sprite> icon(fmt::format("slow:{}", i).c_str());
        Assets::AddressableExtensions::Load(*queue, queue.Get(), icon).Forget();
    }
    Press("Friends");
    WaitForScreen("Friends");
    Press("Close");
    WaitForScreen("HUD");
    queue->Remove(queue.Get());
    picture.TrySetCancelled();
}

TEST_F(StoreTest, ABoughtHatIsStillWornAfterTheNextSignIn) {
    TurnUntil([] { return Gems() == 200; }, SecondsPerFrame);
    Press("Store");
    WaitForScreen("Store");
    Press("StoreClothes");
    Turn(0.05, 40);
    Buy("Crown");
    WaitForScreen("Store");
    EXPECT_FALSE(Card("Crown"));
    EXPECT_LT(Gems(), 200);
    Press("Close");
    WaitForScreen("HUD");

    OpenHats();
    Click(*CellOf("Crown"));
    Press("Confirm");
    WaitForScreen("HUD");

    ReturnToWorld();
    WaitForScreen("WhatsNew");
    TurnUntil(
        [] {
            const auto hat = PlayerView() ? PlayerView()->GetCurrentItemOnSlot("Hat") : nullptr;
            return hat && hat->NameLocalizationKey().Fallback() == "Crown";
        },
        SecondsPerFrame);
    // Items that the player owns are not shown at the market stall.
    TurnUntil([] { return Find("sunglasses") && !Find("crown"); }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(StoreTest, FromTheOffersOfGemsThePlayerReturnsToThePreviousScreen) {
    struct Case {
        const char* Screen;
        const char* Offer;
        const char* Title;
    };

    for (const Case& example : {Case{"Wardrobe", "crown", "Crown"}, Case{"Houses", "villa", "Villa"},
             Case{"Vehicles", "roadster", "Roadster"}}) {
        SCOPED_TRACE(example.Screen);
        ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile()->SetWallet({});
        Press(example.Screen);
        WaitForScreen(example.Screen);
        const auto offer = [&] {
            StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::ItemClick, example.Offer);
            WaitForScreen("Offer");
        };
        offer();
        Type({"escape"});
        WaitForScreen(example.Screen);
        offer();
        TurnUntil([&] { return Card(example.Title) != nullptr; }, SecondsPerFrame);
        Turn(0.1, 5);
        Click(*Card(example.Title));
        WaitForScreen("Message");
        Press("Continue");
        WaitForScreen("Store");
        Type({"escape"});
        WaitForScreen(example.Screen);
        Type({"escape"});
        WaitForScreen("HUD");
    }
}

TEST_F(StoreTest, TheWardrobeOffersLockedItems) {
    OpenHats();
    const auto isLocked = [&] {
        return CellOf("Crown")->Node().FindDescendant("StoreLock")->Get<UiImage>()->Color().A > 0;
    };
    EXPECT_TRUE(isLocked());
    // The second click must not open the offer again.
    Click(*CellOf("Crown"));
    Click(*CellOf("Crown"));
    WaitForScreen("Offer");
    Buy("Crown");
    WaitForScreen("Wardrobe");
    EXPECT_FALSE(isLocked());
    EXPECT_FALSE(CellOf("Crown")->_button->Selected()) << "one more tap puts it on";
    Click(*CellOf("Crown"));
    EXPECT_TRUE(CellOf("Crown")->_button->Selected());
    Press("DressShoes");
    TurnUntil([&] { return CellOf("Boots") != nullptr; }, SecondsPerFrame);
    Turn(0.1, 5);
    Click(*CellOf("Boots"));
    WaitForScreen("Offer");
    TurnUntil([] { return Card("Founder's pass") != nullptr; }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(StoreTest, ATapOnTheWalletOpensTheOffersOfGems) {
    TurnUntil([] { return Gems() == 200; }, SecondsPerFrame);
    Press("Wallet");
    WaitForScreen("Store");
    EXPECT_TRUE(Find("StoreGems")->Get<TweenButton>()->Selected());
    Buy("A bag of gems");
    WaitForScreen("Store");
    EXPECT_EQ(Gems(), 300);
    EXPECT_TRUE(Card("A bag of gems")) << "as often as one likes";
    Type({"escape"});
    WaitForScreen("HUD");
}

}
