#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Tabs.h"
#include "privateserver/screens/edit/EditPrivateServerView.h"
#include "privateserver/screens/themes/PrivateServerThemeSelectionPopup.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen;
using namespace EditPrivateServerPopup;
using namespace ThemeSelection;
using Quenlow::Zimbary::Gameplay::UI::MultiImageViewer;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

// Adds a slide show that fills its parent.
MultiImageViewer& AddPictures(SceneNode& parent) {
    auto& viewer = parent.Add<MultiImageViewer>();
    viewer._automatic = true;
    viewer._timeToCycle = 4;
    viewer._holder = AddWidget<RawImage>(parent, "Picture");
    viewer._holder->Rectangle().Fill();
    viewer._holder->SetTakesPointer(false);
    viewer._spinner = AddSpinningRing(parent, 60).Node();
    // The viewer requires these buttons, but the slides change by themselves.
    viewer._left = AddRectangle(parent, "Left").Node().Add<TweenButton>();
    viewer._right = AddRectangle(parent, "Right").Node().Add<TweenButton>();
    return viewer;
}

// --- Choosing a theme ---

constexpr Vector2 ThemeSize(440, 500);

void BuildTheme(SceneNode& root) {
    root.SetName("Theme");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    auto& cell = root.Add<PrivateServerThemeSelectionCellView>();
    SceneNode& pictures = AddRectangle(root, "Pictures").Node();
    pictures.Require<Rectangle>().SetPivot({0.5f, 1});
    pictures.Require<Rectangle>().SetPlace({0, 1}, {1, 1}, {0, -16}, {-32, 230});
    cell._thumbViewer = AddPictures(pictures);
    cell._title = AddText(root, "Title", "", 34);
    cell._title->SetBold(true);
    cell._title->Rectangle().SetPlace({0, 1}, {1, 1}, {0, -282}, {-48, 46});
    cell._description = AddText(root, "Description", "", 25, Faded);
    cell._description->Rectangle().SetPlace({0, 1}, {1, 1}, {0, -350}, {-48, 76});
    cell._selectThemeButton = AddButton(root, "Choose", Localized("ThemeChoose"), Clay);
    cell._selectThemeButton->Rectangle().SetPlace({0, 0}, {1, 0}, {0, 56}, {-40, 76});
    ColorTween& chosen = AddColorTween(root, Color(Color32(255, 222, 170)));
    chosen._duration = 0.2f;
    cell._selectedAnimation = chosen;
}

void BuildThemeSelection(SceneNode& root) {
    SceneNode& column =
        AddPopupColumn(root, 3 * ThemeSize.x + 2 * 12 + 2 * 16 + 120, Localized("ThemesTitle"));
    auto& popup = root.Add<PrivateServerThemeSelectionPopup>();
    ScrollArea& window = AddScrollArea(column);
    window.Node().Parent()->Require<LayoutElement>().SetPreferredSize(Vector2(400, ThemeSize.y + 32));
    popup._scrollView =
        AddGrid<PrivateServerThemeSelectionDynamicScrollView, PrivateServerThemeSelectionCellView>(
            window, BuildTheme, 3, ThemeSize);
    popup._closeButton = AddButton(column, "Close", Localized("Back"), Faded);
}

// --- The server ---

constexpr float Left = 560;
constexpr float Right = 760;
constexpr float Height = 710;

void AddServer(SceneNode& half, EditPrivateServerView& view) {
    auto& row = AddWidget<HorizontalLayout>(half, "NameRow");
    row.SetSpacing(14);
    row.SetExpands(false, false);
    view._editTextInputFieldModule = AddField(row.Node(), "WorldName", Localized("WorldsName"));
    view._editTextInputFieldModule->Node().Require<LayoutElement>().SetPreferredSize(
        Vector2(Left - 174, 104));
    view._editServerNameButton = AddButton(row.Node(), "Rename", Localized("WorldRename"), Leaf);
    view._editServerNameButton->Node().Require<LayoutElement>().SetPreferredSize(Vector2(160, 72));
    view._editServerNameButton->GetInChildren<UiText>(Inactive::Included)->SetFontSize(ReadableFontSize(25));

    UiImage& frame = AddPlate(half, "Frame", Hollow);
    frame.Node().Add<LayoutElement>().SetPreferredSize(Vector2(Left, Left * 9 / 16));
    SceneNode& pictures = AddRectangle(frame.Node(), "Pictures").Node();
    pictures.Require<Rectangle>().Fill(12, 12, 12, 12);
    view._themeThumb = AddPictures(pictures);
    auto& theme = AddWidget<HorizontalLayout>(half, "ThemeRow");
    theme.SetChildAlignment(Alignment::MiddleLeft);
    view._themeName = AddText(theme.Node(), "ThemeName", "", 30, Ink, Alignment::MiddleLeft);
    view._themeName->Node().Add<LayoutElement>().SetFlexibleSize(Vector2(1, 0));
    view._changeThemeButton = AddButton(theme.Node(), "ChangeTheme", Localized("WorldChangeTheme"), Leaf);
    view._changeThemeButton->Node().Require<LayoutElement>().SetPreferredSize(Vector2(240, 72));
    view._changeThemeButton->GetInChildren<UiText>(Inactive::Included)->SetFontSize(27);

    view._onlineToggle = AddToggle(half, "Online", Localized("WorldOnline"));
    view._enterServerButton = AddButton(half, "Enter", Localized("WorldEnter"), Clay);
}

// --- The server's members ---

void BuildMember(SceneNode& root) {
    root.SetName("Member");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    auto& cell = root.Add<PrivateServerMemberCellView>();
    cell._onlineLabel = {"MemberOnline", "Online"};
    cell._offlineLabel = {"MemberOffline", "Offline"};
    UiImage& light = AddDisc(root, "Light", Faded);
    light.Rectangle().Place({0, 0.5f}, Vector2(22), {34, 0});
    cell._onlineStateAnimation = AddColorTween(light.Node(), Color(Leaf));

    auto& names = AddWidget<HorizontalLayout>(root, "Names");
    names.Rectangle().Fill(64, 38, 260, 8);
    names.SetSpacing(2);
    cell._playerName = AddNameLabel(names.Node(), "Name", 30, Ink);
    cell._playerName->SetBold(true);
    cell._playerHashTag = AddNameLabel(names.Node(), "Tag", 26, Faded);
    cell._connectionStatus = AddText(root, "Status", "", 22, Faded);
    cell._connectionStatus->Rectangle().Fill(64, 8, 260, 48);

    UiText& waiting = AddText(root, "Waiting", Localized("MemberInvited"), 24, Faded, Alignment::MiddleRight);
    waiting.Rectangle().SetPlace({1, 0}, {1, 1}, {-190, 0}, {180, 0});
    cell._waitingForAnswer = waiting.Node();
    cell._removeServerMemberButton = AddCloseButton(root, {1, 0.5f}, {-46, 0});
    cell._removeServerMemberButton->Node().SetName("Remove");
    cell._removeServerMemberButton->Rectangle().SetSizeDelta(Vector2(56));
    UiImage& add = AddPlate(root, "Invite", Leaf);
    add.Rectangle().Place({1, 0.5f}, {170, 58}, {-101, 0});
    AddText(add.Node(), "Text", Localized("MemberInvite"), 26, Paper, Alignment::MiddleCenter)
        .Rectangle()
        .Fill();
    cell._addServerMemberButton = MakeTweenButton(add.Node());
}

SceneNode& AddHint(SceneNode& column, std::string name, const char* key) {
    return AddText(column, std::move(name), Localized(key), 25, Faded).Node();
}

void AddPeople(SceneNode& half, EditPrivateServerView& view) {
    auto& row = AddWidget<HorizontalLayout>(half, "Tabs");
    row.SetSpacing(10);
    row.SetExpands(true, true);
    auto& size = row.Node().Add<LayoutElement>();
    size.SetPreferredSize(Vector2(Right, 68));
    size.SetFlexibleSize(Vector2(1, 0));
    view._tabsController = row.Node().Add<TabsController>();
    for (const char* const tab : {"WorldMembers", "WorldInvited", "WorldSearch", "WorldFriends"})
        AddTab(*view._tabsController, tab, {100, 68}, 26);
    view._tabTitle = AddText(half, "TabTitle", "", 34);
    view._tabTitle->SetBold(true);
    view._searchPlayers = AddHint(half, "SearchHint", "WorldSearchText");
    view._searchFriends = AddHint(half, "FriendsHint", "WorldFriendsText");
    view._searchPlayers->SetActive(false);
    view._searchFriends->SetActive(false);
    ScrollArea& window = AddScrollArea(half);
    SceneNode& hollow = *window.Node().Parent();
    view._privateServerDynamicScrollView =
        AddGrid<EditPrivateServerMembersDynamicScrollView, PrivateServerMemberCellView>(
            window, BuildMember, 1, {Right - 32, 88});
    view._emptyText = AddText(hollow, "Empty", "", 30, Faded, Alignment::MiddleCenter);
    view._emptyText->Rectangle().Fill(60, 0, 60, 0);
    view._emptyText->Node().SetActive(false);
    UiImage& spinner = AddPlate(hollow, "Spinner", Hollow);
    spinner.Rectangle().Fill(8, 8, 8, 8);
    AddSpinner(spinner.Node(), "");
    view._listSpinnerParent = spinner.Node();
}

SceneNode& AddHalf(SceneNode& row, std::string name, float width) {
    auto& half = AddWidget<VerticalLayout>(row, std::move(name));
    half.SetSpacing(18);
    half.SetExpands(true, false);
    half.Node().Add<LayoutElement>().SetPreferredSize(Vector2(width, Height));
    return half.Node();
}

void BuildEditWorld(SceneNode& root) {
    constexpr float Gap = 50;
    SceneNode& column = AddPopupColumn(root, Left + Gap + Right + 120, Localized("WorldsOwn"));
    auto& row = AddWidget<HorizontalLayout>(column, "Halves");
    row.SetSpacing(Gap);
    auto& view = root.Add<EditPrivateServerView>();
    AddServer(AddHalf(row.Node(), "Server", Left), view);
    AddPeople(AddHalf(row.Node(), "People", Right), view);
    view._closeButton = AddCloseButton(column, {1, 1}, {-66, -62});
    view._closeButton->Node().Add<LayoutElement>().SetIgnoresLayout(true);
}

}

void ConfigureEditWorld(AddressablePopupConfig& config) {
    config.SetName("EditWorld");
    config._asset->_assetReference = BuildEditWorld;
}

void ConfigureThemeSelection(AddressablePopupConfig& config) {
    config.SetName("ThemeSelection");
    config._asset->_assetReference = BuildThemeSelection;
}

}
