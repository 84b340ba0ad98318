#include "content/screens/RoundWarning.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Signs.h"
#include "content/toolkit/Tabs.h"
#include "social/friends/screen/FriendActionPopup.h"
#include "social/friends/screen/FriendScreen.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Friends::Screen;
using Quenlow::Zimbary::Gameplay::FriendsSystem::FriendCellView;
using Quenlow::Zimbary::Gameplay::FriendsSystem::FriendListDynamicScrollView;
using Quenlow::Zimbary::Tools::TweenButton;
using TabType = FriendScreen::TabType;

namespace {

constexpr Vector2 ColumnSize(700, -120);
constexpr Vector2 CellSize(548, 104);

// --- Cells ---

UiText& AddLine(
    SceneNode& cell, const char* name, float left, float height, float size, const Color32& color) {
    UiText& line = AddNameLabel(cell, name, size, color);
    line.Rectangle().SetPivot({0, 0.5f});
    line.Rectangle().Place({0, 0.5f}, {230, 40}, {left, height});
    return line;
}

TweenButton& AddSignButton(
    SceneNode& buttons, const char* name, const char* sign, const Color32& color, float place) {
    UiImage& disc = AddDisc(buttons, name, color);
    disc.Rectangle().Place({1, 0.5f}, Vector2(64), {place, 0});
    AddText(disc.Node(), "Text", sign, 40, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    // A finger needs more room than the disc: the cell's whole height, and half the way to the next button.
    AddTouchArea(disc.Node(), "Reach").Require<Rectangle>().Fill(-10, -20, -10, -20);
    return MakeTweenButton(disc.Node());
}

void AddCellButtons(SceneNode& root, FriendCellView& cell) {
    SceneNode& buttons = AddRectangle(root, "Buttons").Node();
    buttons.Require<Rectangle>().Fill();
    cell._visitFriendButton = AddLocalizedButton(buttons, "Visit", "FriendsVisit", Leaf);
    cell._visitFriendButton->Rectangle().Place({1, 0.5f}, {130, 60}, {-150, 0});
    cell._removeFriendButton = AddSignButton(buttons, "Remove", "×", Faded, -42);
    cell._acceptFriendshipButton = AddSignButton(buttons, "Accept", "✓", Leaf, -126);
    cell._rejectFriendshipButton = AddSignButton(buttons, "Reject", "×", Clay, -42);
    UiText& waiting = AddText(buttons, "Waiting", "…", 48, Faded, Alignment::MiddleCenter);
    waiting.Rectangle().Place({1, 0.5f}, Vector2(56), {-126, 8});
    cell._waitingForAnswer = waiting.Node();
}

void BuildFriendCell(SceneNode& root) {
    root.SetName("Friend");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    auto& cell = root.Add<FriendCellView>();
    UiImage& frame = AddDisc(root, "Frame", {176, 208, 200});
    frame.Rectangle().Place({0, 0.5f}, Vector2(76), {54, 0});
    auto& picture = AddWidget<UiImage>(frame, "Picture");
    picture.Rectangle().Fill(14, 14, 14, 14);
    picture.SetPreservesAspect(true);
    cell._thumb = picture;
    cell._thumbPlaceholder = PersonSign();

    cell._playerName = AddLine(root, "Nickname", 110, 18, 32, Ink);
    cell._playerName->SetBold(true);
    cell._playerId = AddLine(root, "Number", 110, -20, 24, Faded);
    UiImage& dot = AddDisc(root, "Dot", {206, 198, 186});
    dot.Rectangle().Place({0, 0.5f}, Vector2(16), {202, -20});
    cell._onlineStateAnimation = AddColorTween(dot.Node(), Color(Leaf));
    cell._connectionStatus = AddLine(root, "Status", 218, -20, 24, Faded);
    cell._onlineLabel = {"FriendsOnline", "Online"};
    cell._offlineLabel = {"FriendsOffline", "Away"};
    AddCellButtons(root, cell);
}

// --- Popups ---

// A popup that asks for a confirmation and shows the friend concerned. The buttons of his cell are hidden.
// Returns the popup's column.
SceneNode& BuildAction(SceneNode& root, const char* title, const char* confirm) {
    SceneNode& column = AddPopupColumn(root, CellSize.x + 120, Localized(title));
    UiImage& plate = AddPlate(column, "Plate", Hollow);
    plate.Node().Add<LayoutElement>().SetPreferredSize(CellSize + Vector2(0, 24));
    auto& popup = root.Add<FriendActionPopup>();
    SceneNode& cell = AddRectangle(plate.Node(), "Friend").Node();
    BuildFriendCell(cell);
    cell.Require<Rectangle>().Fill(12, 12, 12, 12);
    auto& buttons = cell.FindDescendant("Buttons")->Add<CanvasGroup>();
    buttons.SetAlpha(0);
    buttons.SetInteractable(false);
    popup._friendCell = cell.Get<FriendCellView>();
    popup._confirmButton = AddButton(column, "Confirm", Localized(confirm), Clay);
    popup._cancelButton = AddButton(column, "Cancel", Localized("Back"), Faded);
    return column;
}

void BuildRemoval(SceneNode& root) {
    BuildAction(root, "FriendsRemoveTitle", "FriendsRemove");
}

void BuildVisit(SceneNode& root) {
    SceneNode& column = BuildAction(root, "FriendsVisitTitle", "FriendsGo");
    AddRoundWarning(column).Node().SetSiblingIndex(2);
}

void ConfigureRemoval(AddressablePopupConfig& config) {
    config.SetName("RemoveFriend");
    config._asset->_assetReference = BuildRemoval;
}

void ConfigureVisit(AddressablePopupConfig& config) {
    config.SetName("VisitFriend");
    config._asset->_assetReference = BuildVisit;
}

// --- The screen ---

void AddRequestFields(SceneNode& column, FriendScreen& screen) {
    auto& group = AddWidget<VerticalLayout>(column, "Request");
    group.SetSpacing(4);
    group.SetExpands(true, false);
    screen._sendRequestGroup = group.Node().Add<CanvasGroup>();
    auto& row = AddWidget<HorizontalLayout>(group.Node(), "Fields");
    row.SetSpacing(16);
    screen._nameField = AddField(row.Node(), "FriendName", Localized("FriendsName"));
    screen._nameField->Node().Require<LayoutElement>().SetFlexibleSize(Vector2(1, 0));
    screen._hashField = AddField(row.Node(), "FriendNumber", "# 000");
    screen._hashField->Node().Require<LayoutElement>().SetPreferredSize(Vector2(150, 104));
    screen._submitRequestFriend = AddLocalizedButton(group.Node(), "Ask", "FriendsAsk", Clay);
}

void BuildFriends(SceneNode& root) {
    auto& screen = root.Add<FriendScreen>();
    SceneNode& column = AddColumn(root, "", "");
    screen._visitText = column.FindDescendant("Text")->Get<UiText>();
    SetLocalizedText(*screen._visitText, "FriendsText");
    column.Require<Rectangle>().SetSizeDelta(ColumnSize);
    screen._tabConfigs = {{TabType::FriendsList, {{"FriendsTitle", ""}, {"FriendsNone", ""}, false}},
        {TabType::Requests, {{"FriendsRequests", ""}, {"FriendsNoRequests", ""}, false}},
        {TabType::AddFriends, {{"FriendsAsked", ""}, {"FriendsNoneAsked", ""}, true}}};
    screen._tabTitle = column.FindDescendant("Title")->Get<UiText>();
    screen._tabsController = AddTabRow(column, {"FriendsTab", "FriendsRequestsTab", "FriendsAskedTab"});
    // Below the tabs, which then stay in place when it disappears.
    screen._visitText->Node().SetSiblingIndex(2);
    AddRequestFields(column, screen);

    ScrollArea& window = AddScrollArea(column);
    screen._listView =
        AddGrid<FriendListDynamicScrollView, FriendCellView>(window, BuildFriendCell, 1, CellSize);
    screen._emptyStateText =
        AddText(*window.Node().Parent(), "Empty", "", 28, Faded, Alignment::MiddleCenter);
    screen._emptyStateText->Rectangle().Fill(60, 0, 60, 0);
    screen._removeFriendPopup = AssetOf(ConfigureRemoval);
    screen._visitFriendPopup = AssetOf(ConfigureVisit);
    screen._backButton = AddCloseButton(root, {0, 1}, {60 + ColumnSize.x - 14, -74});
}

}

void ConfigureFriends(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Friends", BuildFriends);
}

}
