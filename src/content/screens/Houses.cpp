#include "content/screens/Screens.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/toolkit/Portraits.h"
#include "things/houses/screens/HouseSelectionScreenView.h"
#include "things/houses/screens/TerrainSelectorScreen.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::House::Screen;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

// --- Choosing a house ---

// Adds a part that fills the rest of the column.
SceneNode& AddPanel(SceneNode& column, std::string name) {
    auto& layout = AddWidget<VerticalLayout>(column, std::move(name));
    layout.SetSpacing(24);
    layout.SetExpands(true, false);
    layout.Node().Add<LayoutElement>().SetFlexibleSize(Vector2(1));
    return layout.Node();
}

void BuildHouseSelection(SceneNode& root) {
    auto& view = root.Add<HouseSelectionScreenView>();
    SceneNode& column = AddLocalizedColumn(root, "HousesTitle", "HousesText");

    SceneNode& empty = AddPanel(column, "Empty");
    SetLocalizedText(AddText(empty, "Hint", "", 32), "HousesEmpty");
    view._emptyState = empty;

    SceneNode& choice = AddPanel(column, "Choice");
    view._selectionState = choice;
    view._scrollView = AddItemList(AddScrollArea(choice), 2, {178, 190});
    SceneNode& build = AddWidget<VerticalLayout>(choice, "Building").Node();
    build.Require<VerticalLayout>().SetExpands(true, false);
    view._cooldownFeedback = build.Add<CanvasGroup>();
    view._constructButton = AddLocalizedButton(build, "Build", "HousesBuild", Clay);

    view._cooldown = AddCooldown(column, "HousesCooldown");
    view._terrainSelection = AddLocalizedButton(column, "Plots", "HousesPlots", Leaf);
    view._openCloseButton = AddCloseButton(root, {0, 1}, {566, -74});
}

// --- Looking at the plots ---

TerrainInfoView& AddTerrainInfo(SceneNode& bar) {
    SceneNode& sign = AddWidget<VerticalLayout>(bar, "Plot").Node();
    auto& layout = sign.Require<VerticalLayout>();
    layout.SetSpacing(4);
    layout.SetChildAlignment(Alignment::MiddleCenter);
    sign.Add<LayoutElement>().SetPreferredSize(Vector2(420, 136));
    auto& info = sign.Add<TerrainInfoView>();
    info._houseNumberKey = {"TerrainSlotScreenHouseNumber", ""};
    info._terrainNumber = AddText(sign, "Number", "", 44, Ink, Alignment::MiddleCenter);
    info._terrainNumber->SetBold(true);
    UiText& vacancy = AddText(sign, "Vacancy", "", 30, Leaf, Alignment::MiddleCenter);
    SetLocalizedText(vacancy, "TerrainSlotScreenVacancyInfo");
    info._vacancyInfo = vacancy.Node();
    auto& owner = AddWidget<HorizontalLayout>(sign, "Owner");
    owner.SetChildAlignment(Alignment::MiddleCenter);
    info._playerInfo = owner.Node();
    info._thumbnail = AddPortrait(owner.Node(), 72);
    AddRectangle(owner.Node(), "Gap").Node().Add<LayoutElement>().SetPreferredSize(Vector2(14));
    info._playerName = AddNameLabel(owner.Node(), "Name", 30, Ink);
    info._hashtag = AddNameLabel(owner.Node(), "Hash", 30, Faded);
    // A long name gives way to the number.
    info._hashtag->Node().Add<LayoutElement>().SetMinimumSize(Vector2(86, 0));
    return info;
}

TweenButton& AddArrow(SceneNode& bar, std::string name, std::string sign) {
    UiImage& disc = AddDisc(bar, std::move(name), Clay);
    disc.Node().Add<LayoutElement>().SetPreferredSize(Vector2(96));
    AddText(disc.Node(), "Text", std::move(sign), 44, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    return MakeTweenButton(disc.Node());
}

void BuildTerrainSelector(SceneNode& root) {
    root.Ensure<Rectangle>().Fill();
    UiImage& paper = AddPlate(root, "Bar", Paper);
    paper.Rectangle().SetPivot({0.5f, 0});
    paper.Rectangle().Place({0.5f, 0}, {0, 0}, {0, 60});
    SceneNode& bar = paper.Node();
    auto& row = bar.Add<HorizontalLayout>();
    row.SetPadding({36, 36, 28, 28});
    row.SetSpacing(28);
    row.SetChildAlignment(Alignment::MiddleCenter);
    bar.Add<ContentFitter>();

    auto& screen = root.Add<TerrainSelectorScreen>();
    screen._goToLeftButton = AddArrow(bar, "PreviousPlot", "◀");
    screen._terrainInfoView = AddTerrainInfo(bar);
    screen._goToRightButton = AddArrow(bar, "NextPlot", "▶");
    screen._goToTerrainButton = AddLocalizedButton(bar, "Go", "HousesGo", Clay);
    screen._close = AddLocalizedButton(bar, "Close", "HousesClose", Faded);
    for (const auto& button : {screen._goToTerrainButton, screen._close})
        button->Node().Require<LayoutElement>().SetPreferredSize(Vector2(220, 84));
}

}

void ConfigureHouses(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Houses", BuildHouseSelection);
    // The player can return here from the store.
    config.CanMoveBackToHere = true;
}

void ConfigurePlots(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Plots", BuildTerrainSelector);
}

}
