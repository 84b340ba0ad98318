#include "content/screens/RoundWarning.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/toolkit/Pages.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Tabs.h"
#include "content/toolkit/Toasts.h"
#include "privateserver/screens/create/CreatePrivateServerView.h"
#include "privateserver/screens/main/PrivateServerScreenView.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen;
using namespace PrivateServerMainScreen;
using CreatePrivateServerPopup::CreatePrivateServerView;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr float Top = 150;
// The player's own world is on the left, all others on the right.
constexpr float OwnWidth = 620;
constexpr float OthersLeft = PageMargin + OwnWidth + 50;
constexpr Vector2 CellSize(530, 216);

// --- A world ---

// Adds a text to the main button, which has one for each of its actions. Only one of them is shown at a time.
UiText& AddAction(TweenButton& button, const char* key) {
    UiText& text = AddText(button.Node(), key, Localized(key), 30, Paper, Alignment::MiddleCenter);
    text.SetBold(true);
    text.Rectangle().Fill();
    return text;
}

void AddButtons(SceneNode& plate, PrivateServerCellView& cell) {
    UiImage& main = AddPlate(plate, "Go", Clay);
    main.Rectangle().Place({1, 0}, {190, 66}, {-119, 57});
    cell._okButton = MakeTweenButton(main.Node());
    WidenForThumbs(main.Node(), 15);
    cell._acceptInviteImage = AddAction(*cell._okButton, "WorldsAccept");
    cell._visitServerImage = AddAction(*cell._okButton, "WorldsVisit");
    UiText& here = AddText(plate, "Here", Localized("WorldsHere"), 26, Leaf, Alignment::MiddleRight);
    here.SetBold(true);
    here.Rectangle().Place({1, 0}, {240, 66}, {-144, 57});
    cell._inServerTextParent = here.Node();

    cell._cancelButton = AddCloseButton(plate, {1, 1}, {-52, -50});
    cell._cancelButton->Node().SetName("Refuse");
    cell._cancelButton->Rectangle().SetSizeDelta(Vector2(56));
    UiImage& edit = AddDisc(plate, "Edit", Leaf);
    edit.Rectangle().Place({1, 1}, Vector2(64), {-56, -54});
    AddText(edit.Node(), "Text", "⚙", 42, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    cell._editButton = MakeTweenButton(edit.Node());
    WidenForThumbs(edit.Node(), 15);
}

void BuildCell(SceneNode& root) {
    root.SetName("World");
    root.Ensure<Rectangle>();
    auto& cell = root.Add<PrivateServerCellView>();
    cell._dropShadowImage = AddPlate(root, "Shadow", Leaf);
    cell._dropShadowImage->Rectangle().Fill();
    UiImage& plate = AddPlate(root, "Plate", Paper);
    plate.Rectangle().Fill(0, 9, 0, 0);
    cell._bgImage = plate;

    cell._serverName = AddNameLabel(plate.Node(), "Name", 36, Ink);
    cell._serverName->SetBold(true);
    cell._serverName->Rectangle().SetPlace({0, 1}, {1, 1}, {-36, -48}, {-128, 46});
    cell._serverOwnerNickname = AddNameLabel(plate.Node(), "Owner", 26, Faded);
    cell._serverOwnerNickname->Rectangle().SetPlace({0, 1}, {1, 1}, {-36, -90}, {-128, 36});

    auto& players = AddWidget<HorizontalLayout>(plate, "Players");
    players.Rectangle().Place({0, 0}, {230, 40}, {143, 57});
    players.SetSpacing(10);
    players.SetChildAlignment(Alignment::MiddleLeft);
    AddText(players.Node(), "Label", Localized("WorldsPlayers"), 26, Faded);
    cell._connectedPlayersText = AddText(players.Node(), "Count", "", 26);
    cell._connectedPlayersText->SetHasTags(true);
    cell._ccuParent = players.Node();
    cell._serverOfflineText = AddText(plate.Node(), "Offline", Localized("WorldsOffline"), 26, Faded);
    cell._serverOfflineText->Rectangle().Place({0, 0}, {230, 40}, {143, 53});
    AddButtons(plate.Node(), cell);
}

// --- The player's own world ---

void AddOwnWorld(SceneNode& root, PrivateServerScreenView& view) {
    const auto place = [](Component& part, float top, float height) {
        auto& rectangle = part.Node().Require<Rectangle>();
        rectangle.SetPivot({0, 1});
        rectangle.Place({0, 1}, {OwnWidth, height}, {PageMargin, -top});
    };
    UiText& heading = AddText(root, "Own", Localized("WorldsOwn"), 36);
    heading.SetBold(true);
    place(heading, Top + 16, 50);
    view._ownedServerTextParent = heading.Node();

    UiImage& none = AddPlate(root, "NoWorld", Paper);
    place(none, Top + 90, 290);
    auto& column = none.Node().Add<VerticalLayout>();
    column.SetPadding({44, 44, 40, 40});
    column.SetSpacing(26);
    column.SetExpands(true, false);
    AddText(none.Node(), "Text", Localized("WorldsOwnText"), 30, Faded);
    view._createServerButton = AddButton(none.Node(), "CreateWorld", Localized("WorldsCreate"), Clay);
    view._createServerParent = none.Node();

    SceneNode& own = AddRectangle(root, "OwnWorld").Node();
    place(own.Transform(), Top + 90, CellSize.y);
    SceneNode& cell = own.AddChild("World");
    BuildCell(cell);
    cell.Require<Rectangle>().Fill();
    view._ownServerView = cell.Require<PrivateServerCellView>();
    view._editServerParent = own;
    place(AddRoundWarning(root), Top + 400, 80);
}

// --- Other worlds ---

void AddOthers(SceneNode& root, PrivateServerScreenView& view) {
    auto& row = AddWidget<HorizontalLayout>(root, "Tabs");
    row.Rectangle().SetPivot({0, 1});
    row.Rectangle().SetPlace({0, 1}, {1, 1}, {OthersLeft, -Top}, {-OthersLeft - PageMargin, 76});
    row.SetSpacing(14);
    row.SetExpands(true, true);
    view._tabsController = row.Node().Add<TabsController>();
    AddTab(*view._tabsController, "WorldsJoined", {100, 76});
    TweenButton& invitations = AddTab(*view._tabsController, "WorldsInvitations", {100, 76});
    view._inviteNotificationBadgeParent = AddNotificationBadge(invitations.Node());

    auto& column = AddWidget<VerticalLayout>(root, "Worlds");
    column.Rectangle().Fill(OthersLeft, PageMargin, PageMargin, Top + 96);
    column.SetSpacing(14);
    column.SetExpands(true, false);
    view._joinServerSubtitle = AddText(column.Node(), "Subtitle", "", 30, Faded);
    ScrollArea& window = AddScrollArea(column.Node());
    // The plate behind the list is transparent, since the cells are plates themselves.
    window.Node().Parent()->Require<UiImage>().SetColor(Color::Clear);
    window.Rectangle().Fill();
    view._privateServerDynamicScrollView =
        AddGrid<PrivateServerDynamicScrollView, PrivateServerCellView>(window, BuildCell, 2, CellSize);
    view._emptyListText = AddText(root, "Empty", "", 34, Faded, Alignment::MiddleCenter);
    view._emptyListText->SetHasTags(true);
    view._emptyListText->Rectangle().Fill(OthersLeft + 80, 0, PageMargin + 80, Top);
    view._emptyListText->Node().SetActive(false);
}

void BuildWorlds(SceneNode& root) {
    TweenButton& close = MakePage(root, Localized("HudWorlds"));
    root.Add<LowToasts>();
    auto& view = root.Add<PrivateServerScreenView>();
    view._closeButton = close;
    AddOwnWorld(root, view);
    AddOthers(root, view);
    view._loadingSpinner = AddPageSpinner(root);
}

void BuildCreateWorld(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 700, Localized("WorldsCreate"));
    AddText(column, "Text", Localized("WorldsCreateText"), 28, Faded);
    auto& view = root.Add<CreatePrivateServerView>();
    view._serverNameInputField = AddField(column, "WorldName", Localized("WorldsName"));
    view._createServerButton = AddButton(column, "Create", Localized("WorldsCreateConfirm"), Clay);
    view._closeButton = AddButton(column, "Close", Localized("Back"), Faded);
}

}

void ConfigureWorlds(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Worlds", BuildWorlds);
}

void ConfigureCreateWorld(AddressablePopupConfig& config) {
    config.SetName("CreateWorld");
    config._asset->_assetReference = BuildCreateWorld;
}

}
