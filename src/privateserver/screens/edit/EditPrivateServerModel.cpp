/*
 * Makes the requests behind the popup for managing a server and keeps what they return. Initialize
 * must succeed first, because methods such as GetServerName and SetOnlineStatus dereference
 * _cachedOwnedServer without a test. Successful changes of name and status update that copy, so
 * the controller can read the new state without another request.
 */
#include "privateserver/screens/edit/EditPrivateServerModel.h"

#include "privateserver/screens/Waiting.h"
#include "social/friends/FriendService.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

using namespace Engine;
using Service::PrivateServerService;
using Service::Data::ActivityPublicationStatus;
using Service::Data::PrivateServerMemberStatus;
using Utils::ServiceLocator;

namespace {

// The theme of a server whose settings are unknown.
constexpr int DefaultTheme = 800001;

Ref<PrivateServerService> Servers() {
    return ServiceLocator::Get<PrivateServerService>();
}

}

Task<> EditPrivateServerModel::Initialize() {
    // Only the friends' tab needs the refreshed friends, so the refresh runs beside the loading.
    // Its task is kept for GetServerMemberEntryList to await.
    _friendsRefreshed = ServiceLocator::Get<Friends::FriendService>()->Refresh();
    _friendsRefreshed.Forget();
    _cachedOwnedServer = co_await Servers()->GetOwnedServer();
    if (!_cachedOwnedServer)
        throw InvalidOperationError("The player has no private server");
    _currentPrivateServerDetails = co_await FindCurrentServer();
    // Set last, so that ChangeTab ignores the player until the server and the current details are
    // there.
    _initialized = true;
}

// --- The server ---

Task<std::string> EditPrivateServerModel::EditServerName(std::string name) {
    // Assigned only if the request succeeds. A refusal or timeout throws first and leaves the old
    // name cached.
    _cachedOwnedServer = co_await WithinTimeLimit(Servers()->SetServerName(std::move(name)));
    co_return _cachedOwnedServer->ServerName;
}

Task<> EditPrivateServerModel::SetOnlineStatus(bool selected) {
    const std::string& id = _cachedOwnedServer->ServerId;
    co_await (selected ? Servers()->SetServerOnline(id) : Servers()->SetServerOffline(id));
    // The result of the request is not used, so the cached status is set by hand. A failed request
    // throws above and leaves it alone.
    _cachedOwnedServer->Status =
        selected ? ActivityPublicationStatus::Active : ActivityPublicationStatus::Inactive;
}

bool EditPrivateServerModel::IsOnOwnedServer() const {
    // Without details, as on a server that is not private, the answer is false. The details date
    // from Initialize.
    return _currentPrivateServerDetails &&
           _currentPrivateServerDetails->ServerId == _cachedOwnedServer->ServerId;
}

// --- Settings ---

void EditPrivateServerModel::GetSettings(Callback<void(const PrivateServerSettingsData&)> callback) {
    GetSettingsAsync(std::move(callback)).Forget();
}

Task<> EditPrivateServerModel::GetSettingsAsync(Callback<void(const PrivateServerSettingsData&)> callback) {
    const auto connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    // Ends the task before the callback, so whatever theme is shown stays.
    if (!connection)
        throw CancelledError();
    // A copy, because EditServerName can replace the cached server while this request runs.
    const std::string id = _cachedOwnedServer->ServerId;
    std::optional<PrivateServerSettingsData> settings;
    try {
        settings = co_await WithinTimeLimit(connection->PrivateServer->GetOwnPrivateServer(id));
    } catch (const CancelledError&) {
        // Settings that were loaded before are kept. Without any, the default theme is shown.
        if (_settingsData.ServerId == id)
            throw;
    }
    // After a timeout with nothing loaded before, this stores the id with theme 800001. As the id
    // then matches, a second timeout throws above and does not call the callback again.
    _settingsData = settings.value_or(PrivateServerSettingsData{id, DefaultTheme});
    if (callback)
        callback(_settingsData);
}

// --- Members ---

Task<EditPrivateServerModel::Members> EditPrivateServerModel::GetServerMemberEntryList(
    EditPrivateServerTab currentTab) {
    const std::string id = _cachedOwnedServer->ServerId;
    // erase_if removes what matches, so the test is negated: isNot(ServerMember) leaves the
    // members only.
    const auto isNot = [](PrivateServerMemberStatus status) {
        return [status](const PrivateServerMemberEntry& member) { return member.MemberStatus != status; };
    };
    Members members;
    switch (currentTab) {
    case EditPrivateServerTab::CurrentMembersList:
        members = co_await Servers()->GetServerMembersInformation(id);
        std::erase_if(members, isNot(PrivateServerMemberStatus::ServerMember));
        co_return members;
    case EditPrivateServerTab::PendingInvitesList:
        members = co_await Servers()->GetServerPendingInvites(id);
        std::erase_if(members, isNot(PrivateServerMemberStatus::InvitedServerMember));
        co_return members;
    case EditPrivateServerTab::SearchPlayersList:
        // No request is made for this tab; its list starts empty.
        co_return members;
    case EditPrivateServerTab::FindFriendsList:
        // The list of friends may be empty until it has been refreshed.
        co_await FailureOf(WithinTimeLimit(_friendsRefreshed));
        // A failed or late refresh is ignored above, so the list is still requested, with the
        // friends known by then.
        co_return co_await Servers()->GetFriendsListWithServerMemberStatus(id);
    }
    throw ArgumentOutOfRangeError("currentTab");
}

Task<> EditPrivateServerModel::SendServerInvite(PrivateServerMemberEntry member) {
    // The user comes first in this call, but the server's id comes first when an invitation is
    // revoked or a member removed.
    return Servers()->SendPrivateServerInvitation(member.UserId, _cachedOwnedServer->ServerId);
}

Task<> EditPrivateServerModel::RevokeInvitation(PrivateServerMemberEntry member) {
    return Servers()->RevokeServerInvitation(_cachedOwnedServer->ServerId, member.UserId);
}

Task<> EditPrivateServerModel::RemovePlayerMembership(UserId userId) {
    return Servers()->RemovePlayerMembership(_cachedOwnedServer->ServerId, std::move(userId));
}

void EditPrivateServerModel::KickPlayerIfOnServer(UserId userId) {
    // Returns no task, so the caller cannot wait for the kick or learn its outcome.
    Servers()->KickPlayerIfOnServer(std::move(userId));
}

}
