/*
 * Turns the controller's calls into visible state: the list with its subtitle and empty text, and
 * the area of the player's own server. OnCreated subscribes to the tabs and the create button and
 * hides what has no data yet. Show then creates the controller with this view as its delegate. A
 * tab change goes to the controller, while Initialize, ChangeTab and
 * ChangePrivateServerInformation fill the view.
 */
#include "privateserver/screens/main/PrivateServerScreenView.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

using namespace Engine;
using Localization::LocalizationKey;

namespace {

const LocalizationKey SUBSCRIBED_SERVERS_SUBTITLE{"ServerScreenJoinedServersSubtitle", "Joined servers"};
const LocalizationKey INVITES_SUBTITLE{"ServerScreenServersInvitesSubtitle", "Server invitations"};
const LocalizationKey SUBSCRIBED_SERVERS_EMPTY{"ServerScreenJoinedServersEmptyState",
    "<b>Womp womp, you haven't joined any server yet :(</b><br>Take a walk, go make some friends!"};
const LocalizationKey INVITES_EMPTY{
    "ServerScreenServersInvitesEmptyState", "<b>No invitations at the moment!</b>"};

}

void PrivateServerScreenView::OnCreated() {
    ClosableView::OnCreated();
    _tabsController->OnTabChanged().Subscribe(this, &PrivateServerScreenView::OnTabChanged);
    _createServerButton->OnClick().Subscribe(this, [this] { _controller->CreatePrivateServer(); });
    _joinServerSubtitle->Node().SetActive(false);
    // With false as the first argument, all three parts of the own server's area are hidden,
    // whatever the tab.
    ChangePrivateServerInformation(false, PrivateServerTab::SubscribedServerList, std::nullopt);
}

Routine PrivateServerScreenView::Show(ScreenFlow::ScreenArguments) {
    _controller = Make<PrivateServerScreenController>(*this);
    co_return;
}

void PrivateServerScreenView::OnTabChanged(int index) {
    // The index becomes the enum value directly, so others than 0 and 1 are dropped. Before Show
    // there is no controller, and the change is ignored.
    if (_controller && (index == 0 || index == 1))
        _controller->ChangeTab(static_cast<PrivateServerTab>(index));
}

void PrivateServerScreenView::Initialize(
    const OwnCell& privateServerCellData, PrivateServerTab currentTab, Cells cellConfigList) {
    _tabsController->Init(0);
    _joinServerSubtitle->Node().SetActive(true);
    ChangeTab(currentTab, std::move(cellConfigList));
    ChangePrivateServerInformation(true, currentTab, privateServerCellData);
}

void PrivateServerScreenView::ChangeTab(PrivateServerTab currentTab, Cells cellConfigList) {
    const bool areInvitations = currentTab == PrivateServerTab::InvitationList;
    // Has to be read before the list is moved into the scroll view below.
    _emptyListText->Node().SetActive(cellConfigList.empty());
    _emptyListText->SetText((areInvitations ? INVITES_EMPTY : SUBSCRIBED_SERVERS_EMPTY).Localize());
    _joinServerSubtitle->SetText(
        (areInvitations ? INVITES_SUBTITLE : SUBSCRIBED_SERVERS_SUBTITLE).Localize());
    _privateServerDynamicScrollView->Generate(std::move(cellConfigList));
}

void PrivateServerScreenView::ChangePrivateServerInformation(
    bool initialized, PrivateServerTab currentTab, const OwnCell& privateServerCellData) {
    // The own server's area belongs to the tab of joined servers; on the invitations tab it is
    // hidden even for an owner.
    const bool isShown = initialized && currentTab == PrivateServerTab::SubscribedServerList;
    _ownedServerTextParent->SetActive(isShown);
    // When the area is shown, exactly one of these two parts is visible: creating without own
    // data, editing with it.
    _createServerParent->SetActive(isShown && !privateServerCellData);
    _editServerParent->SetActive(isShown && privateServerCellData);
    // The cell is filled even while its area is hidden. Without data it keeps its former content.
    if (privateServerCellData)
        _ownServerView->Init(*privateServerCellData);
}

}
