#include "content/Roles.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Portraits.h"
#include "content/toolkit/Toasts.h"
#include "social/card/AttributeSelectionPopup.h"
#include "social/card/PlayerDetailScreen.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Friends::Screen;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr Vector2 ColumnSize(620, -120);
constexpr Vector2 CellSize(468, 68);
constexpr float PortraitSize = 130;
constexpr int MostTraits = 3;

// --- Roles and traits ---

// Adds a button that covers the whole cell, with a symbol at the cell's right end.
TweenButton& AddCellButton(SceneNode& cell, const char* name, const char* sign, const Color32& color) {
    SceneNode& area = AddTouchArea(cell, name);
    UiImage& disc = AddDisc(area, "Disc", color);
    disc.Rectangle().Place({1, 0.5f}, Vector2(44), {-36, 0});
    disc.SetTakesPointer(false);
    AddText(disc.Node(), "Text", sign, 34, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    return MakeTweenButton(area);
}

void FillAttributeCell(SceneNode& root) {
    auto& cell = root.Add<AttributeCellView>();
    cell._name = AddText(root, "Name", "", 28, Ink, Alignment::MiddleLeft);
    cell._name->Rectangle().Fill(24, 0, 72, 0);
    cell._addButton = AddCellButton(root, "Add", "+", Leaf);
    cell._removeButton = AddCellButton(root, "Remove", "×", Faded);
}

void BuildAttributeCell(SceneNode& root) {
    root.SetName("Attribute");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    FillAttributeCell(root);
}

AttributesDynamicScrollView& AddAttributeList(SceneNode& column) {
    return AddGrid<AttributesDynamicScrollView, AttributeCellView>(
        AddScrollArea(column), BuildAttributeCell, 1, CellSize);
}

void BuildSelection(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, CellSize.x + 152, "");
    auto& popup = root.Add<AttributeSelectionPopup>();
    popup._title = column.FindDescendant("Title")->Get<UiText>();
    popup._scrollView = AddAttributeList(column);
    // The last row is cut in half, which shows that there are more.
    column.FindDescendant("Hollow")->Require<LayoutElement>().SetPreferredSize(Vector2(400, 546));
    popup._backButton = AddButton(column, "Close", Localized("Back"), Faded);
}

void ConfigureSelection(AddressablePopupConfig& config) {
    config.SetName("Attributes");
    config._asset->_assetReference = BuildSelection;
}

// --- The card ---

void AddIdentity(SceneNode& column, PlayerDetailScreen& card) {
    auto& identity = AddWidget<HorizontalLayout>(column, "Identity");
    identity.SetSpacing(24);
    identity.SetExpands(false, true);
    SceneNode& row = identity.Node();
    auto& size = row.Add<LayoutElement>();
    size.SetPreferredSize(Vector2(400, PortraitSize));
    size.SetFlexibleSize(Vector2(1, 0));
    card._playerThumbnail = AddPortrait(row, PortraitSize);
    auto& names = AddWidget<VerticalLayout>(row, "Names");
    names.SetChildAlignment(Alignment::MiddleLeft);
    names.Node().Add<LayoutElement>().SetFlexibleSize(Vector2(1));
    card._playerName = AddNameLabel(names.Node(), "Nickname", 44, Ink);
    card._playerName->SetBold(true);
    card._playerHashtag = AddNameLabel(names.Node(), "Number", 30, Faded);
}

void AddRole(SceneNode& column, PlayerDetailScreen& card) {
    AddText(column, "RoleTitle", Localized("CardRole"), 26, Faded);
    UiImage& plate = AddPlate(column, "RoleCell", Hollow);
    plate.Node().Add<LayoutElement>().SetPreferredSize(CellSize);
    FillAttributeCell(plate.Node());
    card._roleCell = plate.Node().Get<AttributeCellView>();
    card._listOfRoles = AssetOf(BuildRoles);
    card._addRoleLocalizationKey = {"CardAddRole", "Choose a role"};
    card._remotePlayerMissingRoleKey = {"CardNoRole", "No role yet"};
    card._attributeSelectionPopup = AssetOf(ConfigureSelection);

    card._roleNicknameInputField = AddField(column, "RoleNickname", Localized("CardRoleName"));
    card._editRoleNickNameButton = AddButton(card._roleNicknameInputField->Node(), "Edit", "✎", Leaf);
    card._editRoleNickNameButton->Rectangle().Place({1, 1}, Vector2(52), {-36, -36});
}

void AddTraits(SceneNode& column, PlayerDetailScreen& card) {
    AddText(column, "TraitsTitle", Localized("CardTraits"), 26, Faded);
    auto& traits = column.Add<AttributesDisplay>();
    traits._scrollView = AddAttributeList(column);
    traits._listOfTraits = AssetOf(BuildTraits);
    traits._attributeSelectionPopup = AssetOf(ConfigureSelection);
    traits._maxAttributesSelected = MostTraits;
    traits._addNewEntryLocalizationKey = {"CardAddTrait", "Add a trait"};
    card._attributesDisplay = traits;
}

void AddFriendship(SceneNode& column, PlayerDetailScreen& card) {
    card._addFriendButton = AddButton(column, "Friendship", "", Clay);
    card._addFriendButtonText = card._addFriendButton->GetInChildren<UiText>(Inactive::Included);
    card._friendshipRequestedKey = {"CardRequested", "Request sent"};
    card._alreadyFriendsKey = {"PlayerInfoScreenButtonAlreadyFriends", "Already friends"};
    card._acceptFriendshipKey = {"CardAccept", "Accept the friendship"};
    card._addFriendKey = {"CardAddFriend", "Ask for friendship"};
    card._processingKey = {"Waiting", "One moment…"};
    card._sendFriendRequestToastConfig = AssetOf(ConfigureFriendRequestToast);
    card._reportPlayer = AddButton(column, "Report", Localized("ReportConfirm"), Faded);
    for (const auto& button : {card._addFriendButton, card._reportPlayer})
        button->Node().Require<LayoutElement>().SetPreferredSize(Vector2(400, 66));
    card._reportScreen = AssetOf(ConfigureReportPlayer);
}

void BuildPlayerCard(SceneNode& root) {
    root.Ensure<Rectangle>().Fill();
    auto& card = root.Add<PlayerDetailScreen>();
    UiImage& paper = AddPlate(root, "Column", Paper);
    paper.Rectangle().SetPivot({0, 0.5f});
    paper.Rectangle().SetPlace({0, 0}, {0, 1}, {60, 0}, ColumnSize);
    SceneNode& column = paper.Node();
    auto& layout = column.Add<VerticalLayout>();
    layout.SetPadding({60, 60, 48, 44});
    layout.SetSpacing(12);
    layout.SetExpands(true, false);
    AddIdentity(column, card);
    AddRole(column, card);
    AddTraits(column, card);
    AddFriendship(column, card);
    card._closeButton = AddCloseButton(root, {0, 1}, {60 + ColumnSize.x - 14, -74});
}

}

void ConfigurePlayerCard(AddressableScreenConfig& config) {
    // The popup for reports closes by going back, which leaves this screen, too.
    ConfigureSideScreen(config, "PlayerCard", BuildPlayerCard);
}

}
