#include "avatar/screens/AvatarCustomizationScreen.h"
#include "boot/GameTest.h"
#include "player/character/CharacterController.h"
#include "store/screens/StoreHelper.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Avatar::CharacterView;
using Avatar::Screens::AvatarCustomizationScreen;
using Store::ContentPassStore::StoreHelper;

class WardrobeTest : public GameTest {
protected:
    void Tap(const std::string& name) {
        TurnUntil([&] { return static_cast<bool>(FindNode(name)); }, 0.05);
        Click(FindNode(name)->Transform());
    }

    static Handle<CharacterView> PlayerView() {
        const auto player = FindAny<Character::CharacterController>();
        return player ? player->GetInChildren<CharacterView>() : nullptr;
    }
};

TEST_F(WardrobeTest, HairThatIsChosenInTheWardrobeIsWornInTheWorld) {
    UseBackend();
    Begin();
    Enter("Robin");
    TurnUntil([] { return PlayerView() && PlayerView()->IsReady(); }, 0.05);
    const Handle<Camera> camera = Camera::Main();
    const Vector3 before = camera->Transform().Position();
    Tap("Wardrobe");
    TurnUntil([] { return FindAny<AvatarCustomizationScreen>() && !Screens().IsTransiting(); }, 0.05);
    const Handle<AvatarCustomizationScreen> screen = FindAny<AvatarCustomizationScreen>();
    TurnUntil([&] { return screen->CharacterView()->IsReady(); }, 0.05);
    EXPECT_GT(camera->Transform().Position().y, 900);

    Tap("DressHair");
    TurnUntil([&] { return screen->_itemScrollView->Listing().size() > 1; }, 0.05);
    const auto& cells = screen->_itemScrollView->DataSource();
    const auto chosen = std::ranges::find_if(cells, [](const auto& cell) { return !cell->IsSelected; });
    ASSERT_NE(chosen, cells.end());
    const Ref<ItemSystem::AItem> item = (*chosen)->Item;
    Click(screen->_itemScrollView->FindViewByData(*chosen)->Transform());
    Tap("Confirm");
    TurnUntil([] { return !FindAny<AvatarCustomizationScreen>(); }, 0.05);
    TurnUntil([&] { return PlayerView()->GetCurrentItemOnSlot("Hair") == item; }, 0.05);
    Turn(0.05, 2);
    EXPECT_LT(Distance(camera->Transform().Position(), before), 1);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(WardrobeTest, ANewPlayerWhoLooksForGemsReturnsFromTheStoreToTheAvatarThatHeHasChosen) {
    UseBackend();
    Begin();
    OpenNicknameScreen();
    Press("Back");
    WaitForScreen("Avatar creation");
    const auto swatches = [] { return FindAny<AvatarCustomizationScreen>()->_skinToneScrollView; };
    Click(*swatches()->Listing()[5]);
    Press("DressHats");
    StoreHelper::ShowCurrenciesScreen(StoreHelper::Origin::CantAffordPopup);
    WaitForScreen("Store");
    Press("Close");
    TurnUntil([] { return !FrontScreen().empty() && FrontScreen() != "Store"; }, SecondsPerFrame);
    ASSERT_EQ(FrontScreen(), "Avatar creation");
    EXPECT_TRUE(Find("DressHats")->Get<TweenButton>()->Selected());
    EXPECT_TRUE(swatches()->DataSource()[5]->IsSelected);
    Press("Confirm");
    WaitForScreen("Nickname");
    Fill("Nickname", "Robin");
    Press("Play as guest");
    WaitForScreen("HUD");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
