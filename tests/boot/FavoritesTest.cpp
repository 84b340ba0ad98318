#include "boot/InWorldTest.h"
#include "player/hand/hud/HoldableStateListView.h"
#include "player/hand/hud/HotBarView.h"
#include "player/hand/screens/FavoriteCellView.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using HotBar::FavoriteCellView;

// The player's favourites on the hot bar.
class FavoritesTest : public InWorldTest {
protected:
    // Clicks the star of the first item on a screen, and returns to the HUD.
    void Star(const char* screen) {
        Click(*Find(screen, "Disc")->Get<TweenButton>());
        WaitForScreen(screen);
        const Handle<FavoriteCellView> cell = FindAny<FavoriteCellView>();
        ASSERT_TRUE(cell);
        const bool wasFavorite = cell->_favorite->Selected();
        Click(*cell->_favorite);
        EXPECT_NE(cell->_favorite->Selected(), wasFavorite);
        EXPECT_FALSE(cell->_button->Selected());
        Press("Close");
        WaitForScreen("HUD");
    }

    // A button of the hot bar, if it is there.
    static Handle<TweenButton> Favorite(int place, const char* kind) {
        const Handle<SceneNode> button =
            FindAny<HotBar::HotBarView>()->_items.at(place)->Node().FindDescendant(kind);
        return button->IsActive() ? button->Get<TweenButton>() : nullptr;
    }
};

TEST_F(FavoritesTest, AStarPutsGesturesAndThingsOnTheHotBar) {
    Star("Gestures");
    Star("Holdables");
    const Handle<TweenButton> gesture = Favorite(0, "Gesture");
    const Handle<TweenButton> thing = Favorite(1, "Thing");
    ASSERT_TRUE(gesture && thing);

    Click(*gesture);
    TurnUntil([&] { return gesture->Selected(); }, SecondsPerFrame);
    // The gesture ends by itself.
    TurnUntil([&] { return !gesture->Selected(); }, SecondsPerFrame);
    Click(*thing);
    TurnUntil([&] { return thing->Selected(); }, SecondsPerFrame);

    Star("Gestures");
    EXPECT_FALSE(Favorite(0, "Gesture"));
    // The new hot bar shows what is in the hand.
    const Handle<TweenButton> first = Favorite(0, "Thing");
    ASSERT_TRUE(first);
    TurnUntil([&] { return first->Selected(); }, SecondsPerFrame);
}

TEST_F(FavoritesTest, KeysUseAndRemoveWhatTheHandHolds) {
    Star("Holdables");
    const Handle<TweenButton> thing = Favorite(0, "Thing");
    ASSERT_TRUE(thing);
    Click(*thing);
    TurnUntil([&] { return thing->Selected(); }, SecondsPerFrame);
    Turn(0.1, 10);
    const Handle<TweenButton> use = FindAny<Holdables::UI::HoldableStateListView>()->_items.at(0)->_button;
    ASSERT_TRUE(use->Node().IsActive());
    Type({"e"});
    TurnUntil([&] { return use->Selected(); }, SecondsPerFrame);
    TurnUntil([&] { return !use->Selected(); }, SecondsPerFrame);
    Type({"minus"});
    TurnUntil([&] { return !thing->Selected(); }, SecondsPerFrame);
}

}
