/*
 * Tests the model behind a screen of items, and the cell that shows one of them. The first fixture
 * puts walks and a profile into the service locator, then compares lock states and selection
 * before and after the inventory changes. The second fixture builds a cell from bare widgets and
 * hands it item data directly, without a model, to look at its buttons and animations. The cell
 * data links the two: the model produces it and the cell displays it.
 */
#include "engine/ui/Widgets.h"
#include "store/cells/ItemCellView.h"
#include "store/cells/ItemScreenModel.h"
#include "support/UiTest.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using CustomWalk::CustomWalkItem;
using ItemSystem::AItem;
using ItemSystem::ItemCellData;
using ItemSystem::ItemService;
using ItemSystem::ContentPass::ContentPassItem;
using ProfileSystem::PrivateProfileService;
using Quenlow::Zimbary::Tools::TweenButton;
using TagSystem::TagCategory;
using testing::ElementsAre;
using Utils::ServiceLocator;
using enum ItemCellData::ContentPassState;

namespace {

// The inventory goes by full ids and not by _id: the pass has the _id 1, and owning it means
// holding 300001.
constexpr int Pass = 300'001;

Ref<TagSystem::Tag> MakeTag(std::string id, TagCategory category) {
    const auto tag = Make<TagSystem::Tag>();
    tag->Id = std::move(id);
    tag->Category = category;
    return tag;
}

}

class ItemScreenModelTest : public UiTest {
protected:
    using Model = ItemSystem::ItemScreenModel<CustomWalkItem>;

    // Registers walks: a free one, one of the pass, one of the pass that is also sold, one that is sold, and
    // a hidden one.
    ItemScreenModelTest() {
        const auto pass = Make<ContentPassItem>();
        pass->_id = 1;
        pass->ContentPassTag = MakeTag("pass", TagCategory::ContentPass);
        const auto sold = MakeTag("pack", TagCategory::StorePack);
        const auto hidden = MakeTag("hidden", TagCategory::ShowIfOwned);
        ServiceLocator::Add(Make<ItemService>(
            std::vector<ItemSystem::ItemList>{{pass, Walk(1, {}), Walk(2, {pass->ContentPassTag}),
                Walk(3, {pass->ContentPassTag, sold}), Walk(4, {sold}), Walk(5, {hidden})}}));
        // The profile exists by now, although it is declared last, because member initializers run
        // before the body of the constructor.
        ServiceLocator::Add(Profile);
        Profile->SetOfferLookup([](int) { return true; });
    }

    static Ref<AItem> Walk(int id, TagSystem::TagArray tags) {
        const auto walk = Make<CustomWalkItem>();
        walk->_id = id;
        walk->_itemTags = std::move(tags);
        return walk;
    }

    // Turns the short number used in these tests into the full id, by asking a throwaway walk.
    // That walk is not the registered object, so compare ids and not pointers.
    static int Id(int walk) { return Walk(walk, {})->Id(); }

    // Adds one of each item to what the profile already holds, so ownership builds up within a
    // test.
    void Own(std::vector<int> ids) {
        ProfileSystem::Inventory::Contents contents;
        for (const int id : ids)
            contents.Set(id, 1);
        Profile->Profile()->SetInventory(Profile->Profile()->Inventory() + contents);
    }

    // Lists the states in the order of the model's items, so that they line up with the ids of
    // walks 1 to 4.
    static std::vector<ItemCellData::ContentPassState> Locks(const Model& model) {
        std::vector<ItemCellData::ContentPassState> locks;
        for (const auto& [id, cell] : model.Items())
            locks.push_back(cell->PassState);
        return locks;
    }

    const Ref<PrivateProfileService> Profile = Make<PrivateProfileService>();
};

TEST_F(ItemScreenModelTest, ShowsWhichItemsAreLocked) {
    Model model(-1);
    // Walk 5 gets no cell, because its tag hides it from players who don't own it.
    EXPECT_THAT(model.Items().Keys(), ElementsAre(Id(1), Id(2), Id(3), Id(4)));
    // Walk 3 has the tags of both the pass and the pack, and the pack decides: it is a LockedPack,
    // like walk 4.
    EXPECT_THAT(Locks(model), ElementsAre(Disabled, Locked, LockedPack, LockedPack));
    Own({Pass});
    EXPECT_THAT(Locks(model), ElementsAre(Disabled, Locked, LockedPack, LockedPack))
        << "until the model is updated";
    model.UpdateItemCellData();
    EXPECT_THAT(Locks(model), ElementsAre(Disabled, Unlocked, LockedPack, LockedPack))
        << "what is sold by itself has to be owned itself";
    EXPECT_TRUE(model.CanEquipItem(*model.Items().At(Id(2))->Item));
    EXPECT_FALSE(model.CanEquipItem(*model.Items().At(Id(4))->Item));
    // The pass from above is still owned, so walk 2 stays Unlocked.
    Own({Id(3), Id(4)});
    model.UpdateItemCellData();
    EXPECT_THAT(Locks(model), ElementsAre(Disabled, Unlocked, UnlockedPack, UnlockedPack));
}

TEST_F(ItemScreenModelTest, SelectsOneItemAtATime) {
    EXPECT_FALSE(Model(Id(5)).SelectedCell()) << "nobody may see it";
    Model model(Id(2));
    const auto first = model.SelectedCell();
    ASSERT_EQ(first, model.Items().At(Id(2)));
    EXPECT_TRUE(first->IsSelected);
    // Nothing is owned in this test, so selecting a walk does not depend on owning it.
    const auto second = model.Items().At(Id(4));
    model.SelectItem(second);
    EXPECT_FALSE(first->IsSelected);
    EXPECT_TRUE(second->IsSelected);
    model.UnselectItem();
    // The second call finds nothing selected and must do no harm.
    model.UnselectItem();
    EXPECT_FALSE(second->IsSelected);
    EXPECT_FALSE(model.SelectedCell());
}

TEST_F(ItemScreenModelTest, NothingIsOnOfferWithoutAStore) {
    EXPECT_EQ(Model(-1).GetOfferIdForItem(Id(4)), "");
}

namespace {

class FavoriteCell final : public UI::FavoritableCellView<FavoriteCell, ItemCellData> {};

}

class ItemCellTest : public UiTest {
protected:
    ItemCellTest() {
        SceneNode& canvas = MakeCanvas("Canvas").Node();
        SceneNode& root = canvas.AddChild("Cell");
        // The node stays inactive until the buttons and animations are assigned, so that its
        // components don't become active with unset fields.
        root.SetActive(false);
        Cell = root.Add<FavoriteCell>();
        Cell->_button = AddButton(root, 300);
        Cell->_favorite = AddButton(root, 600);
        Cell->_animationView = root.Add<UI::ItemCellAnimationView>();
        // LockedPack gets no animation, so that the test can also show a state without one.
        for (const auto state : {Locked, UnlockedPack}) {
            auto& tween = AddWidget<UiImage>(root, "Sign").Node().Add<FadeTween>();
            tween._from = 0;
            tween._to = 1;
            Cell->_animationView->_stateAnimations.Set(state, tween);
        }
        root.SetActive(true);
    }

    // The buttons are 100 units wide and stand 300 apart, so a click on one can't hit the other.
    static TweenButton& AddButton(SceneNode& parent, float x) {
        auto& image = AddWidget<UiImage>(parent, "Button");
        image.Rectangle().Place({0, 0}, {100, 100}, {x, 300});
        return image.Node().Add<TweenButton>();
    }

    std::vector<bool> Playing() const {
        std::vector<bool> playing;
        for (const auto& [state, tween] : Cell->_animationView->_stateAnimations)
            playing.push_back(tween->IsPlaying());
        return playing;
    }

    Handle<FavoriteCell> Cell;
};

TEST_F(ItemCellTest, ShowsItsItemAndReportsClicksOnBothButtons) {
    std::vector<std::string> clicks;
    Cell->OnSelect().Subscribe([&](FavoriteCell& cell, const Ref<ItemCellData>& data) {
        clicks.push_back("picked " + ToText(data->Item->Id()));
        cell.Selected();
    });
    Cell->OnFavoriteClicked().Subscribe([&](FavoriteCell& cell, const Ref<ItemCellData>& data) {
        clicks.push_back("favourite " + ToText(data->Item->Id()));
        cell.SetFavorite(true);
    });
    const auto item = Make<CustomWalkItem>();
    item->_id = 7;
    Cell->Init(Make<ItemCellData>(item, Locked, true));
    EXPECT_TRUE(Cell->_button->Selected());
    EXPECT_THAT(Playing(), ElementsAre(true, false));
    // The same cell receives other data: the mark and the animation of the earlier state have to
    // go.
    Cell->Init(Make<ItemCellData>(item, LockedPack));
    EXPECT_FALSE(Cell->_button->Selected());
    EXPECT_THAT(Playing(), ElementsAre(false, false));

    Turn();
    Click(*Cell->_button);
    Click(*Cell->_favorite);
    EXPECT_THAT(clicks, ElementsAre("picked " + ToText(item->Id()), "favourite " + ToText(item->Id())));
    EXPECT_TRUE(Cell->_button->Selected());
    EXPECT_TRUE(Cell->_favorite->Selected());
    Cell->Unselected();
    EXPECT_FALSE(Cell->_button->Selected());
}
