/*
 * Loads the player's servers and invitations into a model, turns them into cells for the view, and
 * carries out what the cells' buttons ask for. The controller itself is the handler stored in each
 * cell. Actions on a membership or an invitation first go to the service, then update the model's
 * cache, and then redraw the current tab from it. Cells are built anew from the model for each
 * redraw, so the model must be changed before the view is. The view can disappear during an await
 * and is checked before later use.
 */
#include "privateserver/screens/main/PrivateServerScreenController.h"

#include "localization/PrivateServerLocalizationKeyMap.h"
#include "privateserver/PrivateServerUtils.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"
#include "privateserver/screens/Waiting.h"
#include "ui/screenflow/ScreenManager.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

using namespace Engine;
using Data::IPrivateServerScreenViewDelegate;
using ScreenFlow::WhenBusy;
using Service::PrivateServerService;
using Service::PrivateServerUtils;
using Utils::ServiceLocator;

PrivateServerScreenController::PrivateServerScreenController(IPrivateServerScreenViewDelegate& viewDelegate)
    : _viewDelegate(viewDelegate) {
    viewDelegate.OnClose().Subscribe(this, &PrivateServerScreenController::Close);
    // Loading is tied to the view's destruction token. The constructor cannot await it, so the
    // task is left to run on its own.
    AttachToken(InitializeAsync(), viewDelegate.GetTokenOnDestroy()).Forget();
}

void PrivateServerScreenController::Close() {
    // Loading can fail while the screen is still opening, so the step back is queued if the
    // manager is busy.
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack({}, WhenBusy::Enqueue);
}

Task<> PrivateServerScreenController::InitializeAsync() {
    // The task is kept in a variable because its cancellation state is read after the await.
    // FailureOf hands over an exception as a value instead of throwing it.
    const Task<> loading = _model->InitializeModel();
    const std::exception_ptr failure = co_await FailureOf(loading);
    // Loading is cancelled when the player leaves the world, and with it this screen.
    if (!_viewDelegate || loading.IsCancelled())
        co_return;
    // Tested after the cancellation, so that a cancelled load neither shows an error toast nor
    // closes a screen.
    if (failure) {
        Log::Exception(failure);
        PrivateServerUtils::ShowGenericErrorToast();
        Close();
        co_return;
    }
    _viewDelegate->HideSpinner();
    Log::Guard([this] { ShowEverything(); });
}

void PrivateServerScreenController::ShowEverything() {
    _viewDelegate->SetInvitesNotificationBadge(_model->InvitationListCount() > 0);
    _viewDelegate->Initialize(CreateOwnCell(), _currentTab, CreateCellList());
}

// --- Display ---

IPrivateServerScreenViewDelegate::Cells PrivateServerScreenController::CreateCellList() {
    IPrivateServerScreenViewDelegate::Cells cells;
    for (const PrivateServerData& server : _model->GetCellConfiguration(_currentTab)) {
        // The cast chooses the constructor of PrivateServerCellData, and with it the cell's type
        // and callbacks. The controller implements all three handler interfaces, so a plain *this
        // would be ambiguous.
        if (_currentTab == PrivateServerTab::SubscribedServerList)
            cells.emplace_back(server, _model->GetCurrentServerId(),
                static_cast<Data::IServerMemberCellInteraction&>(*this));
        else
            cells.emplace_back(server, _model->GetCurrentServerId(),
                static_cast<Data::IServerInvitationCellInteraction&>(*this));
    }
    return cells;
}

IPrivateServerScreenViewDelegate::OwnCell PrivateServerScreenController::CreateOwnCell() {
    // Without a server of his own the player gets no cell, and the view receives an empty
    // optional.
    if (!_model->GetOwnedServer())
        return std::nullopt;
    return PrivateServerCellData(*_model->GetOwnedServer(), _model->GetCurrentServerId(),
        static_cast<Data::IServerOwnerCellInteraction&>(*this));
}

void PrivateServerScreenController::ChangeTab(PrivateServerTab privateServerTab) {
    // Until the model is loaded there are no lists to show. The request is dropped and _currentTab
    // keeps its value, which ShowEverything then uses.
    if (!_model->Initialized())
        return;
    // Must be set before the redraw, because CreateCellList reads it to choose both the list and
    // the type of the cells.
    _currentTab = privateServerTab;
    ShowCurrentTab();
    UpdateOwnedPrivateServerWithCache();
    _shownInvitationListOnce |= privateServerTab == PrivateServerTab::InvitationList;
    _viewDelegate->SetInvitesNotificationBadge(!_shownInvitationListOnce);
}

void PrivateServerScreenController::ShowCurrentTab() {
    // Accepting, rejecting and leaving get here after waiting for the service, when the view may
    // be gone.
    if (_viewDelegate)
        _viewDelegate->ChangeTab(_currentTab, CreateCellList());
}

void PrivateServerScreenController::UpdateOwnedPrivateServerWithCache() {
    if (_viewDelegate)
        _viewDelegate->ChangePrivateServerInformation(true, _currentTab, CreateOwnCell());
}

// --- The player's own server ---

void PrivateServerScreenController::CreatePrivateServer() {
    if (AreScreensChanging())
        return;
    PrivateServerScreenBehavior::ShowCreatePrivateServerScreen(
        {{this, &PrivateServerScreenController::OnPrivateServerUpdated}});
}

// Makes no check for changing screens, since PrivateServerCellView::Fire has already made it for
// clicks on a cell.
void PrivateServerScreenController::OnEditPrivateServerClicked(const PrivateServerCellData&) {
    PrivateServerScreenBehavior::ShowEditPrivateServerScreen(
        {{this, &PrivateServerScreenController::OnPrivateServerUpdated}});
}

// Receives the result of both the create and the edit screen. The model is updated first, because
// CreateOwnCell reads the server from it.
void PrivateServerScreenController::OnPrivateServerUpdated(const PrivateServerData& server) {
    _model->SetOwnedServerData(server);
    UpdateOwnedPrivateServerWithCache();
}

// --- Others' servers ---

void PrivateServerScreenController::OnGoToServerClicked(const PrivateServerCellData& cell) {
    // Serves joined servers as well as the player's own: the member and the owner interface
    // declare the same function, and this one body implements both.
    PrivateServerUtils::AllocateAndConnectToServer(cell.PrivateServerData.ServerId);
}

void PrivateServerScreenController::OnDeleteServerClicked(const PrivateServerCellData& cell) {
    // The popup's callback runs later. It therefore holds a reference that keeps the controller
    // alive, and a copy of the server, because the cell is only borrowed for this call.
    PrivateServerUtils::ShowDeleteServerGenericPopup([self = Ref(this), server = cell.PrivateServerData] {
        UnderWaitingPopup<void>([=] { return self->LeaveServer(server); }).Forget();
    });
}

void PrivateServerScreenController::OnPrivateServerInvitationAccepted(const PrivateServerCellData& cell) {
    AcceptInvitationAsync(cell.PrivateServerData).Forget();
}

void PrivateServerScreenController::OnPrivateServerInvitationRejected(const PrivateServerCellData& cell) {
    UnderWaitingPopup<void>([self = Ref(this), server = cell.PrivateServerData] {
        return self->RejectInvitation(server);
    }).Forget();
}

// Takes the server by value, since the coroutine continues after the caller's cell may be gone.
Task<> PrivateServerScreenController::AcceptInvitationAsync(PrivateServerData server) {
    try {
        co_await UnderWaitingPopup<void>([=, this] { return AcceptInvitation(server); });
    } catch (const API::Exceptions::PrivateServerNonExistentError&) {
        // A server that no longer exists gets a message of its own, while other errors of the
        // platform API get the generic one.
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Error,
            Localization::PrivateServerLocalizationKeyMap::ServerNonExistentKey);
    } catch (const API::PrivateServerPlatformAPIError&) {
        PrivateServerUtils::ShowGenericErrorToast();
    }
}

Task<> PrivateServerScreenController::AcceptInvitation(PrivateServerData server) {
    // If this throws, the lines below are skipped, so the invitation stays in the cache and in the
    // list.
    co_await ServiceLocator::Get<PrivateServerService>()->AcceptInvitation(server.ServerId);
    // The new membership is not in the cache yet, so it is loaded again. Removing the invitation
    // alone would leave the joined server out of the other tab.
    co_await _model->RefreshServerMembershipCache();
    _model->RemoveInvitationFromCache(server);
    ShowCurrentTab();
}

Task<> PrivateServerScreenController::RejectInvitation(PrivateServerData server) {
    // Only a successful call reaches the cache; after a failure the invitation is still listed.
    co_await ServiceLocator::Get<PrivateServerService>()->RejectInvitation(server.ServerId);
    _model->RemoveInvitationFromCache(server);
    ShowCurrentTab();
}

Task<> PrivateServerScreenController::LeaveServer(PrivateServerData server) {
    co_await ServiceLocator::Get<PrivateServerService>()->LeaveServerMembership(server.ServerId);
    // Leaving only takes away an entry, so the cache is edited in place and needs no refresh,
    // unlike after accepting. The redraw must follow, as it reads this cache.
    _model->RemoveServerMembershipFromCache(server);
    ShowCurrentTab();
}

}
