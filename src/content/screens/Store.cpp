#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Gems.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Pages.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/StoreCards.h"
#include "content/toolkit/Tabs.h"
#include "store/screens/ContextualStoreView.h"
#include "store/screens/StoreView.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController;
using Quenlow::Zimbary::Tools::TweenButton;
using ScrollView::StoreStaticScrollView;

namespace {

constexpr float TabsTop = 150;
constexpr float TabHeight = 76;
constexpr float ListTop = TabsTop + TabHeight + 30;
constexpr float SectionTitleHeight = 66;

// The text keys of the sections' titles, in the order of the controller's groups.
constexpr std::array<const char*, StoreController::Groups.size()> SectionTitles = {
    "StoreToday", "StoreGems", "StoreClothes", "StoreVehicles", "StoreHouses", "StoreOther"};

TabsController& AddTabs(SceneNode& root) {
    auto& row = AddWidget<HorizontalLayout>(root, "Tabs");
    row.Rectangle().SetPivot({0.5f, 1});
    row.Rectangle().SetPlace({0, 1}, {1, 1}, {0, -TabsTop}, {-2 * PageMargin, TabHeight});
    row.SetSpacing(14);
    row.SetExpands(true, true);
    auto& tabs = row.Node().Add<TabsController>();
    for (const char* const title : SectionTitles)
        AddTab(tabs, title, {100, TabHeight})._interactable = false;
    return tabs;
}

Rectangle& AddSection(SceneNode& content, const char* title) {
    auto& section = AddWidget<HorizontalLayout>(content, title);
    section.Rectangle().SetPivot({0, 0.5f});
    // The padding keeps a margin at the screen's edge when the list has scrolled to this section.
    section.SetPadding({PageMargin, 0, SectionTitleHeight, 0});
    section.SetSpacing(24);
    section.SetExpands(false, true);
    UiText& label = AddText(section.Node(), "Title", Localized(title), 36);
    label.SetBold(true);
    label.SetWraps(false);
    label.Node().Add<LayoutElement>().SetIgnoresLayout(true);
    label.Rectangle().SetPivot({0, 1});
    label.Rectangle().Place({0, 1}, {340, SectionTitleHeight}, {PageMargin + 6, 0});
    section.Node().SetActive(false);
    return section.Rectangle();
}

StoreStaticScrollView& AddOffers(SceneNode& root) {
    // The transparent image takes touches between the cards, too.
    auto& window = AddWidget<UiImage>(root, "Offers");
    window.SetColor(Color::Clear);
    window.Rectangle().Fill(0, 0, 0, ListTop);
    window.Node().Add<Mask>();
    auto& content = AddWidget<HorizontalLayout>(window, "Content");
    content.Rectangle().SetPivot({0, 0.5f});
    content.Rectangle().SetPlace({0, 0}, {0, 1}, {}, {});
    content.SetPadding({0, PageMargin, 0, 72});
    content.SetExpands(false, true);
    content.Node().Add<ContentFitter>().SetFits(true, false);
    auto& area = window.Node().Add<ScrollArea>();
    area.SetContent(content.Rectangle());
    area.SetVertical(false);

    auto& list = window.Node().Add<StoreStaticScrollView>();
    list._scrollRect = area;
    list._templates = StoreCards();
    for (std::size_t i = 0; i < SectionTitles.size(); ++i)
        list.StoreGroups.Set(
            std::string(StoreController::Groups[i]), AddSection(content.Node(), SectionTitles[i]));
    return list;
}

void BuildStore(SceneNode& root) {
    TweenButton& close = MakePage(root, Localized("StoreTitle"));
    auto& view = root.Add<StoreView>();
    view._closeButton = close;
    view._scrollView = AddOffers(root);
    view._tabs = AddTabs(root);
    AddWallet(root).Rectangle().Place({1, 1}, {190, 72}, {-PageMargin - 72 - 24 - 95, -76});
    view._spinner = AddPageSpinner(root);
    UiText& empty = AddText(root, "Empty", Localized("StoreEmpty"), 36, Faded, Alignment::MiddleCenter);
    empty.Rectangle().Fill(PageMargin, 0, PageMargin, ListTop);
    view._emptyText = empty.Node();
    view._emptyText->SetActive(false);
}

// Builds the popup for a single offer or the offers of a pass.
void BuildOffers(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 0, Localized("StoreOffer"));
    column.Require<ContentFitter>().SetFits(true, true);
    auto& cards = AddWidget<HorizontalLayout>(column, "Cards");
    cards.SetSpacing(24);
    cards.SetChildAlignment(Alignment::MiddleCenter);
    auto& view = root.Add<ContextualStoreView>();
    view._content = cards.Node();
    view._templates = StoreCards();
    view._closeButton = AddButton(column, "Close", Localized("StoreNotNow"), Faded);
}

void ConfigureOffers(AddressablePopupConfig& config, std::string name) {
    config.SetName(std::move(name));
    config._asset->_assetReference = BuildOffers;
}

}

void ConfigureStore(AddressableScreenConfig& config) {
    ConfigureScreen(config, "Store", BuildStore);
    config.CanMoveBackFromHere = true;
}

void ConfigureOffer(AddressablePopupConfig& config) {
    ConfigureOffers(config, "Offer");
}

void ConfigurePassOffers(AddressablePopupConfig& config) {
    ConfigureOffers(config, "Pass offers");
}

}
