#include "content/screens/Screens.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Tabs.h"
#include "player/hand/screens/GestureScreenView.h"
#include "player/hand/screens/HoldablesScreen.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using HotBar::AFavoritesScreen;
using HotBar::FavoriteCellView;
using HotBar::FavoriteScrollView;
using TagSystem::TagFilter;
namespace TagId = TagSystem::TagId;

namespace {

constexpr Color32 Gold(232, 170, 60);

// Makes a filter for items with any of these tags. `key` is the text key of the tab's title.
template <class... Ids>
void Fill(TagFilter& filter, const char* key, Ids... ids) {
    filter.Key = {key, ""};
    filter.Logic = TagSystem::TagFiltersLogic::OR;
    filter.TagFilters = {{TagSystem::TagListing::GetById(ids)}...};
}

void BuildReactions(TagFilter& filter) {
    Fill(filter, "GesturesReactions", TagId::Reaction);
}

void BuildDances(TagFilter& filter) {
    Fill(filter, "GesturesDances", TagId::Dance);
}

void BuildPoses(TagFilter& filter) {
    Fill(filter, "GesturesPoses", TagId::Pose);
}

void BuildAllThings(TagFilter& filter) {
    filter.Key = {"HoldablesAll", ""};
}

void BuildDrinks(TagFilter& filter) {
    Fill(filter, "HoldablesDrinks", TagId::DrinkingCans);
}

void BuildSnacks(TagFilter& filter) {
    Fill(filter, "HoldablesSnacks", TagId::EatAndDrink);
}

void BuildFun(TagFilter& filter) {
    Fill(filter, "HoldablesFun", TagId::Leisure, TagId::Miscelaneous, TagId::Profession);
}

void BuildCell(SceneNode& root) {
    root.SetName("Favourite");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    auto& thumbnail = AddThumbnail(root);
    thumbnail._thumbnailImage->Rectangle().Fill(10, 60, 10, 8);
    UiText& name = AddText(root, "Name", "", 24, Ink, Alignment::MiddleCenter);
    name.Rectangle().SetPlace({0, 0}, {1, 0}, {0, 32}, {-16, 56});
    auto& cell = root.Add<FavoriteCellView>();
    cell._button = MakeTweenButton(root);
    SetSelectionColors(*cell._button, Paper, {240, 190, 160});
    cell._thumbnail = thumbnail;

    UiImage& star = AddDisc(root, "Star", Hollow);
    star.Rectangle().Place({1, 1}, Vector2(48), {-30, -30});
    AddText(star.Node(), "Text", "★", 30, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    // A finger needs more room than the star.
    AddTouchArea(star.Node(), "Reach").Require<Rectangle>().Fill(-12, -12, -6, -6);
    cell._favorite = MakeTweenButton(star.Node());
    cell._animationView = AddPadlock(root, {0, 1});
    SetSelectionColors(*cell._favorite, {206, 198, 186}, Gold);
}

// Builds a column at the left, which leaves the view of the world free: the player sees the gesture or thing
// that he picks.
void BuildScreen(AFavoritesScreen& screen, std::vector<Ref<TagFilter>> filters) {
    SceneNode& root = screen.Node();
    root.Ensure<Rectangle>().Fill();
    screen._filters = std::move(filters);
    UiImage& paper = AddPlate(root, "Column", Paper);
    paper.Rectangle().SetPivot({0, 0.5f});
    paper.Rectangle().SetPlace({0, 0}, {0, 1}, {60, 0}, {620, -120});
    SceneNode& column = paper.Node();
    auto& layout = column.Add<VerticalLayout>();
    layout.SetPadding({40, 40, 36, 36});
    layout.SetSpacing(20);
    layout.SetExpands(true, false);
    screen._categoryTitle = AddText(column, "Title", "", 52);
    screen._categoryTitle->SetBold(true);
    SetLocalizedText(AddText(column, "Hint", "", 26, Faded), "FavoritesHint");

    std::vector<std::string> titles;
    for (const Ref<TagFilter>& filter : screen._filters)
        titles.push_back(filter->Key.Key());
    screen._tabsController = AddTabRow(column, titles);

    auto& list =
        AddGrid<FavoriteScrollView, FavoriteCellView>(AddScrollArea(column), BuildCell, 3, {160, 178});
    list.OnCreateItem().Subscribe([](FavoriteCellView& cell, const FavoriteCellView::DataRef& data) {
        cell.Node().FindDescendant("Name")->Get<UiText>()->SetText(
            data->Item->NameLocalizationKey().Localize());
    });
    screen._scrollView = list;
    screen._closeButton = AddLocalizedButton(column, "Close", "FavoritesClose", Leaf);
}

void BuildGestureScreen(SceneNode& root) {
    BuildScreen(root.Add<Gestures::Screen::GestureScreenView>(),
        {Ref(&AssetOf(BuildReactions)), Ref(&AssetOf(BuildDances)), Ref(&AssetOf(BuildPoses))});
}

void BuildHoldableScreen(SceneNode& root) {
    auto& screen = root.Add<Holdables::Screen::HoldablesScreen>();
    screen._orderFilter = Ref(&AssetOf(BuildSnacks));
    BuildScreen(screen, {Ref(&AssetOf(BuildAllThings)), Ref(&AssetOf(BuildDrinks)),
                            Ref(&AssetOf(BuildSnacks)), Ref(&AssetOf(BuildFun))});
}

}

void ConfigureGestures(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Gestures", BuildGestureScreen);
}

void ConfigureHoldables(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Holdables", BuildHoldableScreen);
}

}
