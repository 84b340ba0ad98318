/*
 * Connects the popup for managing a server to EditPrivateServerModel. Construction starts the
 * loading; afterwards the view's events become requests to the model, whose results go back
 * through the view delegate and, for the name and the online status, also to the popup's callback.
 * Changes run under the waiting popup, while a newly chosen tab loads behind the list's spinner. A
 * change can outlast the view, so its code tests _viewDelegate after waiting. _currentTab is the
 * tab chosen last and _shownTab the one whose list is on screen; they differ while a list loads.
 */
#include "privateserver/screens/edit/EditPrivateServerController.h"

#include "foundation/callbacks/ActionExtensions.h"
#include "localization/PrivateServerLocalizationKeyMap.h"
#include "net/server/ResponseException.h"
#include "privateserver/PrivateServerUtils.h"
#include "privateserver/screens/themes/PrivateServerThemeSelectionPopup.h"
#include "privateserver/screens/Waiting.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"
#include "ui/toasts/ToastService.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

using namespace Engine;
using ItemSystem::Theme::PrivateServerThemeItem;
using Localization::LocalizationKey;
using Texts = Localization::PrivateServerLocalizationKeyMap;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using Service::PrivateServerUtils;
using ThemeSelection::PrivateServerThemeSelectionPopup;
using Utils::ServiceLocator;
using NameRefusal =
    Gameplay::Server::ResponseException<Gameplay::Server::Generated::ActivatePrivateServerResponse>;

namespace {

void ShowErrorToast(const LocalizationKey& message) {
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
        ToastSystem::DefaultToastType::Error, message);
}

}

EditPrivateServerController::EditPrivateServerController(
    IEditPrivateServerViewDelegate& viewDelegate, Data::EditPrivateServerViewData popupData)
    : _viewDelegate(viewDelegate)
    , _editPrivateServerPopupData(std::move(popupData)) {
    viewDelegate.OnClose().Subscribe(this, &EditPrivateServerController::Close);
    // Nothing awaits this task, so InitAsync handles a failure of the loading itself.
    AttachToken(InitAsync(), viewDelegate.GetTokenOnDestroy()).Forget();
}

void EditPrivateServerController::Close() {
    ServiceLocator::Get<ScreenManager>()->ClosePopup(_viewDelegate->PopupBase(), {}, WhenBusy::Enqueue);
}

Task<> EditPrivateServerController::InitAsync() {
    const std::exception_ptr failure = co_await FailureOf(UnderWaitingPopup<void>([this] { return Load(); }));
    if (!failure || !_viewDelegate)
        co_return;
    Log::Exception(failure);
    PrivateServerUtils::ShowGenericErrorToast();
    Close();
}

Task<> EditPrivateServerController::Load() {
    // This has to come first: the settings, the name and the lists all depend on the owned server
    // that it caches.
    co_await _model->Initialize();
    // Not awaited, so the theme does not hold up the rest. It arrives through SettingsCallback.
    _model->GetSettings({this, &EditPrivateServerController::SettingsCallback});
    Onboarding::InputFieldWithError& name = _viewDelegate->EditTextInputFieldModule();
    name.SetText(_model->GetServerName());
    name.OnEndEdit().Subscribe(this, &EditPrivateServerController::OnEndNameEdit);
    // The name stays locked until EnableInputFieldModule unlocks it.
    name.SetInteractable(false);
    const auto members = co_await _model->GetServerMemberEntryList(_currentTab);
    _viewDelegate->Initialize(_currentTab, CreateCellList(members), _model->IsOnline());
    _viewDelegate->SetCanEnter(_model->CanEnterOwnedServer());
    _viewDelegate->HideListSpinner();
}

// --- The theme ---

void EditPrivateServerController::SettingsCallback(const PrivateServerSettingsData& settings) {
    // If no item is found for the theme, the view keeps what it shows.
    const auto theme = ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<PrivateServerThemeItem>(
        settings.CurrentTheme);
    if (theme && _viewDelegate)
        _viewDelegate->SetThemeInfo(theme->ListOfThumbs, theme->NameLocalizationKey().Localize());
}

void EditPrivateServerController::EnterThemeSelection() {
    if (!PrivateServerUtils::CanChangeTheme()) {
        ShowErrorToast(Texts::ChangeThemeCooldownKey);
        return;
    }
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        ServiceLocator::Get<Main::ScreenRegistry>()->GetPopupConfig(THEME_SCREEN),
        PrivateServerThemeSelectionPopup::Args{
            _model->SettingsData(), {this, &EditPrivateServerController::OnCloseThemeScreen}});
}

void EditPrivateServerController::OnCloseThemeScreen() {
    // The theme popup passes no result back, so the settings are requested again. If that times
    // out, the view keeps the theme it has.
    _model->GetSettings({this, &EditPrivateServerController::SettingsCallback});
}

// --- The name ---

void EditPrivateServerController::EnableInputFieldModule() {
    Onboarding::InputFieldWithError& name = _viewDelegate->EditTextInputFieldModule();
    name.SetInteractable(true);
    name.SetFocus();
}

void EditPrivateServerController::OnEndNameEdit(const std::string&) {
    Onboarding::InputFieldWithError& field = _viewDelegate->EditTextInputFieldModule();
    // The field keeps a name that could not be stored until the player cancels.
    if (field.IsEditCancelled())
        field.SetText(_model->GetServerName());
    // Also true after a cancelled edit, whose text was just set back. With "Base" stored, entering
    // "Base2" sends a request, while entering "Base" or cancelling only locks the field.
    if (field.Text() == _model->GetServerName()) {
        field.SetInteractable(false);
        return;
    }
    field.SetError(false);
    AttachToken(UpdateNameAsync(field.Text()), _viewDelegate->GetTokenOnDestroy()).Forget();
}

Task<> EditPrivateServerController::UpdateNameAsync(std::string name) {
    try {
        const std::string stored =
            co_await UnderWaitingPopup<std::string>([=, this] { return _model->EditServerName(name); });
        OnServerUpdated();
        if (!_viewDelegate)
            co_return;
        Onboarding::InputFieldWithError& field = _viewDelegate->EditTextInputFieldModule();
        // The server's version of the name may differ from the text sent. OnEndNameEdit compares
        // the field with this version next time.
        field.SetText(stored);
        field.SetError(false);
        field.SetInteractable(false);
    } catch (const NameRefusal& refusal) {
        if (!_viewDelegate)
            co_return;
        const auto reason = PrivateServerUtils::ToInvalidNameReason(refusal.Response().error());
        Onboarding::InputFieldWithError& field = _viewDelegate->EditTextInputFieldModule();
        field.SetErrorMessage(PrivateServerUtils::ToLocalizedError(reason).Localize());
        // A refused request leaves the model's cached name as it was, so this brings back the last
        // name that was stored.
        field.SetText(_model->GetServerName());
        field.SetInteractable(false);
    } catch (...) {
        // Unlike after a refusal, the field stays unlocked here with the typed name, so the player
        // can submit it again.
        PrivateServerUtils::ShowGenericErrorToast();
        Log::Exception(std::current_exception());
    }
}

void EditPrivateServerController::OnServerUpdated() {
    // Comes before the test of the view, so the opener hears of a stored change even after this
    // popup is gone.
    Vostra::VXCore::Utils::Extensions::Fire(
        _editPrivateServerPopupData.OnPrivateServerUpdated, _model->GetCachedOwnedServer());
    if (!_viewDelegate)
        return;
    // The player may have opened or closed his server elsewhere.
    _viewDelegate->SetOnlineToggle(_model->IsOnline());
    // Depends on the online status: an offline server can be entered only if the player is on it
    // already.
    _viewDelegate->SetCanEnter(_model->CanEnterOwnedServer());
}

// --- Online status and entering ---

void EditPrivateServerController::ChangeOnlineStatus(bool selected) {
    // The toggle has already moved when this is called, so a press that is ignored must be undone.
    // For selected = true it goes back to false.
    if (AreScreensChanging())
        _viewDelegate->SetOnlineToggle(!selected);
    else
        AttachToken(ChangeOnlineStatusAsync(selected), _viewDelegate->GetTokenOnDestroy()).Forget();
}

Task<> EditPrivateServerController::ChangeOnlineStatusAsync(bool selected) {
    const std::exception_ptr failure =
        co_await FailureOf(UnderWaitingPopup<void>([=, this] { return _model->SetOnlineStatus(selected); }));
    if (!failure) {
        // SetOnlineStatus has updated the cached status by now, and the toggle and the button for
        // entering are set from it.
        OnServerUpdated();
        co_return;
    }
    Log::Exception(failure);
    PrivateServerUtils::ShowGenericErrorToast();
    if (_viewDelegate)
        _viewDelegate->SetOnlineToggle(!selected);
}

void EditPrivateServerController::EnterOwnedServer() {
    if (!_model->IsOnOwnedServer()) {
        PrivateServerUtils::AllocateAndConnectToServer(_model->GetCachedOwnedServer().ServerId);
        return;
    }
    // The player is already on his server, so this returns to the world.
    const auto screens = ServiceLocator::Get<ScreenManager>();
    // Moving back is left to the callback of the closing popup, so the two steps keep their order.
    // The lambda holds the ScreenManager and not this controller, which may be gone with the popup
    // by then.
    screens->ClosePopup(_viewDelegate->PopupBase(), {}, WhenBusy::Enqueue,
        [screens](const Handle<ScreenFlow::ScreenBase>&) { screens->MoveBack({}, WhenBusy::Enqueue); });
}

// --- Members ---

EditPrivateServerController::Cells EditPrivateServerController::CreateCellList(
    const EditPrivateServerModel::Members& members) {
    Cells cells;
    // The cell reports its buttons to this controller, through the three overridden methods for
    // invitations and removal.
    for (const PrivateServerMemberEntry& member : members)
        cells.push_back({member, Handle<Data::IPrivateServerMemberCellDelegate>(*this)});
    return cells;
}

void EditPrivateServerController::ChangeTab(EditPrivateServerTab tab) {
    // While a list loads, _currentTab is already the new tab, so choosing that tab again sends no
    // second request.
    if (_model->Initialized() && tab != _currentTab)
        AttachToken(ChangeTabAsync(tab), _viewDelegate->GetTokenOnDestroy()).Forget();
}

Task<> EditPrivateServerController::ChangeTabAsync(EditPrivateServerTab tab) {
    _viewDelegate->ShowListSpinner();
    // Set before the request, so that a task which resumes later can compare its own tab with it
    // and notice a newer choice.
    _currentTab = tab;
    const Task<> loading = ShowList(tab);
    const std::exception_ptr failure = co_await FailureOf(loading);
    // If the player chooses FindFriendsList and then PendingInvitesList before the friends have
    // loaded, the first task resumes with a tab that is no longer _currentTab. It leaves the
    // spinner, the selection and any error to the second task.
    if (tab != _currentTab || !_viewDelegate || loading.IsCancelled())
        co_return;
    _viewDelegate->HideListSpinner();
    if (!failure)
        co_return;
    // The player can choose the tab again.
    _currentTab = _shownTab;
    // The old list is still on screen, because ShowList failed before replacing it, so the
    // selection returns to its tab.
    _viewDelegate->SelectTab(_shownTab);
    Log::Exception(failure);
    PrivateServerUtils::ShowGenericErrorToast();
}

Task<> EditPrivateServerController::ShowList(EditPrivateServerTab tab) {
    const auto members = co_await _model->GetServerMemberEntryList(tab);
    if (tab != _currentTab || !_viewDelegate)
        co_return;
    _viewDelegate->UpdateTabView(tab, CreateCellList(members));
    // Set only after the view has the list, since ChangeTabAsync falls back to this tab after a
    // failure.
    _shownTab = tab;
}

void EditPrivateServerController::SendServerMemberInvitation(const PrivateServerMemberEntry& member) {
    // This and the next two methods start their tasks without the view's token, so destroying the
    // view does not cancel a change that has begun.
    InviteAsync(member).Forget();
}

void EditPrivateServerController::RevokeServerMemberInvitation(const PrivateServerMemberEntry& member) {
    // The lambda runs after this call may have returned, so it holds its own copy of the member
    // and a reference to the model.
    ChangeMembers([=, model = _model] { return model->RevokeInvitation(member); }).Forget();
}

void EditPrivateServerController::RemoveServerMember(const PrivateServerMemberEntry& member) {
    // self keeps the controller alive for RemoveAsync, which uses its model after waiting.
    ChangeMembers([=, self = Ref(this)] { return self->RemoveAsync(member); }).Forget();
}

Task<> EditPrivateServerController::InviteAsync(PrivateServerMemberEntry member) {
    // False also stands for a press that was ignored while screens were changing, so no success is
    // announced then.
    if (co_await ChangeMembers([=, this] { return _model->SendServerInvite(member); }))
        PrivateServerUtils::ShowInviteSentSuccessToast();
}

Task<> EditPrivateServerController::RemoveAsync(PrivateServerMemberEntry member) {
    // A failed removal throws here, and the player is then not kicked.
    co_await _model->RemovePlayerMembership(member.UserId);
    _model->KickPlayerIfOnServer(member.UserId);
}

Task<bool> EditPrivateServerController::ChangeMembers(std::function<Task<>()> change) {
    using namespace API::Exceptions;
    if (AreScreensChanging())
        co_return false;
    // The first matching handler wins, so the general API error has to stay last. Errors of other
    // types, such as CancelledError, are not turned into a toast here and pass to the awaiting
    // task.
    try {
        co_await UnderWaitingPopup<void>([=, this] { return ChangeAndShow(change); });
        co_return true;
    } catch (const PrivateServerInviteAlreadyExistError&) {
        ShowErrorToast(Texts::InviteAlreadyExistKey);
    } catch (const PrivateServerNonExistentError&) {
        ShowErrorToast(Texts::ServerNonExistentKey);
    } catch (const NotOwnerError&) {
        ShowErrorToast(Texts::UserIsNotTheOwnerKey);
    } catch (const API::PrivateServerPlatformAPIError&) {
        ShowErrorToast(Texts::UnknownErrorToastKey);
    }
    co_return false;
}

Task<> EditPrivateServerController::ChangeAndShow(std::function<Task<>()> change) {
    co_await change();
    // The model caches no members, so the list is requested anew. _currentTab is read only after
    // the change, so a tab chosen meanwhile is the one refreshed. If this request fails,
    // ChangeMembers reports failure although the change itself went through.
    co_await ShowList(_currentTab);
}

}
