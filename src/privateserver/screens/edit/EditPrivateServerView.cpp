/*
 * Connects the popup's widgets with its controller. Clicks, toggle changes and tab changes go to
 * the controller, which fills the popup through the methods of its interface, such as Initialize
 * and UpdateTabView. OnCreated subscribes the handlers and disables the controls, Show makes the
 * controller, and the controls are enabled as their data arrives. The tab's enum value is shared
 * by both directions: it is the index that the tabs controller reports and the key that selects
 * the texts and the search panels.
 */
#include "privateserver/screens/edit/EditPrivateServerView.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

using namespace Engine;
using Localization::LocalizationKey;

namespace {

struct TabTexts {
    LocalizationKey Title;
    // Shown in place of an empty list. The search tab has none.
    LocalizationKey EmptyState;
};

// The texts are static, so they are built once and the returned reference stays valid after the
// call.
const TabTexts& TextsOf(EditPrivateServerTab current) {
    static const TabTexts CurrentMembers{{"EditServerScreenJoinedPlayersTitle", "Current Members"},
        {"EditServerScreenJoinedPlayersEmptyState", "Current Members"}};
    static const TabTexts PendingInvites{{"EditServerScreenPendingInvitationsTitle", "Pending Invites"},
        {"EditServerScreenPendingInvitationsEmptyState", "Pending Invites"}};
    static const TabTexts SearchPlayers{{"EditServerScreenSearchPlayersTitle", "Search Players"}, {}};
    static const TabTexts Friends{{"EditServerScreenSearchFriendsTitle", "Invite Friends"},
        {"EditServerScreenSearchFriendsEmptyState", "Invite Friends"}};
    switch (current) {
    case EditPrivateServerTab::CurrentMembersList:
        return CurrentMembers;
    case EditPrivateServerTab::PendingInvitesList:
        return PendingInvites;
    case EditPrivateServerTab::SearchPlayersList:
        return SearchPlayers;
    case EditPrivateServerTab::FindFriendsList:
        return Friends;
    }
    // Reached only by a value outside the enum, because each enumerator returns above.
    throw ArgumentOutOfRangeError("current");
}

}

void EditPrivateServerView::OnCreated() {
    ClosableView::OnCreated();
    _tabsController->OnTabChanged().Subscribe(this, &EditPrivateServerView::OnTabChanged);
    // The lambdas read _controller at the time of the click. It does not exist yet at this point,
    // since Show creates it.
    _editServerNameButton->OnClick().Subscribe(this, [this] { _controller->EnableInputFieldModule(); });
    _enterServerButton->OnClick().Subscribe(this, [this] { _controller->EnterOwnedServer(); });
    _changeThemeButton->OnClick().Subscribe(this, [this] { _controller->EnterThemeSelection(); });
    _onlineToggle->OnSelect().Subscribe({this, &EditPrivateServerView::OnOnlineSelected});
    // The theme button and the enter button are not covered by SetControlsInteractable. They wait
    // for SetThemeInfo and SetCanEnter, so each can become usable at its own time.
    _changeThemeButton->SetInteractable(false);
    SetCanEnter(false);
    SetControlsInteractable(false);
}

void EditPrivateServerView::SetControlsInteractable(bool areInteractable) const {
    _editServerNameButton->SetInteractable(areInteractable);
    _onlineToggle->Get<Tools::TweenButton>()->SetInteractable(areInteractable);
    // Only disabling reaches the text field. Enabling the other controls leaves it as it is, so
    // Initialize does not open it for typing.
    if (!areInteractable)
        _editTextInputFieldModule->SetInteractable(false);
}

Routine EditPrivateServerView::Show(ScreenFlow::ScreenArguments args) {
    // Arguments of another type, or none, give null here, and the controller then starts with
    // default data.
    const auto* const data = args.TryAs<Data::EditPrivateServerViewData>();
    _controller = Make<EditPrivateServerController>(*this, data ? *data : Data::EditPrivateServerViewData());
    co_return;
}

void EditPrivateServerView::OnOnlineSelected(const bool& selected) {
    _controller->ChangeOnlineStatus(selected);
}

void EditPrivateServerView::OnTabChanged(int index) {
    // The bound relies on the enum running without gaps from 0 to FindFriendsList: index 3 passes,
    // while -1 and 4 throw. A tab added after FindFriendsList needs a new bound here.
    if (index < 0 || index > static_cast<int>(EditPrivateServerTab::FindFriendsList))
        throw ArgumentOutOfRangeError("index");
    _controller->ChangeTab(static_cast<EditPrivateServerTab>(index));
}

void EditPrivateServerView::Initialize(EditPrivateServerTab currentTab, Cells cells, bool isOnline) {
    _tabsController->Init(static_cast<int>(currentTab));
    UpdateTabView(currentTab, std::move(cells));
    SetOnlineToggle(isOnline);
    // Comes last, so that the list and the toggle already show the loaded state when the player
    // can use the controls.
    SetControlsInteractable(true);
}

void EditPrivateServerView::UpdateTabView(EditPrivateServerTab current, Cells cells) {
    const TabTexts& texts = TextsOf(current);
    const bool isSearch = current == EditPrivateServerTab::SearchPlayersList;
    _searchPlayers->SetActive(isSearch);
    _searchFriends->SetActive(current == EditPrivateServerTab::FindFriendsList);
    _tabTitle->SetText(texts.Title.Localize());
    // The cells must be tested here, before they are moved into the scroll view below. With no
    // cells the friends tab shows its text, but the search tab shows nothing.
    _emptyText->Node().SetActive(!isSearch && cells.empty());
    if (!isSearch)
        _emptyText->SetText(texts.EmptyState.Localize());
    _privateServerDynamicScrollView->Generate(std::move(cells));
}

void EditPrivateServerView::SetThemeInfo(std::vector<Ref<Texture>> thumbs, std::string themeName) {
    _changeThemeButton->SetInteractable(true);
    _themeName->SetText(std::move(themeName));
    _themeThumb->SetThumbs(std::move(thumbs));
}

}
