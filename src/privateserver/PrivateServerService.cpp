/*
 * Joins two sources: the platform APIs, which belong to the signed-in session, and the private
 * server feature, which belongs to the current game connection. A new session replaces both APIs;
 * a new connection drops the cached server details and loads the invitations again. Requests to
 * the APIs pass through RequireSignedIn, which throws if there is no session. Code that resumes
 * after a wait must expect that the session or the connection has changed meanwhile.
 */
#include "privateserver/PrivateServerService.h"

#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"
#include "session/connection/UserSession.h"
#include "social/friends/FriendService.h"
#include "world/analytics/PrivateServerEvents.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service {

using namespace Engine;
using namespace API;
using namespace Analytics::GameAnalyticsEvent::PrivateServer;
using Data::PrivateServerData;
using Data::PrivateServerMemberEntry;
using Data::PrivateServerMemberStatus;
using Data::UserId;
using Server::PrivateServerFeature;

namespace {

std::string FullNameOf(const ProfileSystem::IUserProfile& profile) {
    return profile.Nickname() + "#" + profile.NicknameHash();
}

// Indexes a list by user id, so that each friend can be looked up without a search through all
// members.
OrderedMap<UserId, PrivateServerMemberEntry> ByUser(const PrivateServerService::Members& members) {
    OrderedMap<UserId, PrivateServerMemberEntry> byUser;
    for (const PrivateServerMemberEntry& member : members)
        byUser.Add(member.UserId, member);
    return byUser;
}

}

PrivateServerService::PrivateServerService(
    Ref<Connection::ConnectionController> connectionController, Ref<Player::PlayerService> playerService)
    : _connectionController(std::move(connectionController))
    , _playerService(std::move(playerService)) {
    _connectionController->SessionChanged().Subscribe(this, &PrivateServerService::OnSessionChanged);
    // The session may have begun before this service was made; without this call, the APIs would
    // stay empty until the next change.
    OnSessionChanged(_connectionController->Session());
    _connectionController->ServerChanged().Subscribe(this, &PrivateServerService::OnServerChanged);
}

void PrivateServerService::Dispose() {
    _liveToken.Cancel();
    // Without a session both APIs are dropped, so later requests to them throw.
    OnSessionChanged(nullptr);
}

// --- Connections ---

// Requests that are under way keep the token that they began with.
void PrivateServerService::OnSessionChanged(const Ref<Connection::UserSession>& session) {
    // A null session leaves _user unchanged, as the condition below stops before the exchange. So
    // a player who signs out and in again keeps his seen invitations, while a different user id
    // clears them.
    _membershipApi = session ? Make<PrivateServerMembershipPlatformAPI>(session->UserToken) : nullptr;
    _metadataApi = session ? Make<PrivateServerMetadataPlatformAPI>(session->UserToken) : nullptr;
    // Sessions are also renewed for the same player.
    if (session && std::exchange(_user, session->UserId) != session->UserId)
        _seenInvitations.clear();
}

template <class TApi>
const Ref<TApi>& PrivateServerService::RequireSignedIn(const Ref<TApi>& api) {
    if (api)
        return api;
    throw InvalidOperationError("Nobody is signed in");
}

// Returns a reference of its own, so the feature outlives a change of connection while a caller
// waits for its answer.
Ref<PrivateServerFeature> PrivateServerService::Feature() const {
    if (const ConnectionRef& connection = _connectionController->Connection())
        return connection->PrivateServer;
    throw CancelledError();
}

std::string PrivateServerService::GetLocalPlayerName() const {
    if (const auto& player = _playerService->TryGetLocalPlayer())
        return FullNameOf(*player->Profile());
    throw CancelledError();
}

void PrivateServerService::OnServerChanged(const ConnectionRef& connection) {
    // Comes before the check for a connection, so that the details of the old server are gone
    // after a disconnection too.
    _currentPrivateServerDetails.reset();
    if (!connection)
        return;
    if (_connectionController->CurrentServerType() == Gameplay::Server::IServer::ServerType::PrivateServer)
        connection->PrivateServer->CurrentThemeChanged().Subscribe(
            this, &PrivateServerService::OnThemeChanged);
    // Runs for public servers as well, since invitations don't depend on the kind of server.
    SetServerInvitationsAsync().Forget();
}

// The player has entered a private server once its first theme is known.
void PrivateServerService::OnThemeChanged(const int& themeId) {
    Make<EnteredPrivateServerEvent>(themeId)->Send();
    // Later theme changes on the same server must not count as entering it again.
    Feature()->CurrentThemeChanged().Unsubscribe(this, &PrivateServerService::OnThemeChanged);
}

// --- Others' servers ---

Task<> PrivateServerService::SetServerInvitationsAsync() {
    // The answer is awaited before anything is cleared, so a failed request leaves the previous
    // invitations and their count in place.
    const Servers inviting = co_await GetServerInvitations();
    _invitations.clear();
    for (const PrivateServerData& server : inviting)
        _invitations.insert(server.ServerId);
    // Forgets seen servers that no longer invite the player, so that a renewed invitation counts
    // as new. With b and c inviting and a and b seen, only b stays seen, and c makes
    // HasNewInvitations true.
    std::erase_if(_seenInvitations, [this](const std::string& id) { return !_invitations.contains(id); });
    // Set last, so that whoever reacts to the new count finds both sets up to date.
    _invitationListCount.SetValue(static_cast<int>(inviting.size()));
}

Task<PrivateServerService::Servers> PrivateServerService::GetServerInvitations() const {
    co_return co_await RequireSignedIn(_membershipApi)->GetUserPendingInvites();
}

Task<> PrivateServerService::AcceptInvitation(std::string serverId) const {
    co_await RequireSignedIn(_membershipApi)->AcceptPrivateServerInvite(serverId);
    // Reached only if the request succeeded, as a refusal throws before it.
    Make<PrivateServerInvitationAcceptedEvent>()->Send();
}

Task<> PrivateServerService::RejectInvitation(std::string serverId) const {
    co_await RequireSignedIn(_membershipApi)->RefusePrivateServerInvite(serverId);
}

Task<PrivateServerService::Servers> PrivateServerService::GetSubscribedServers() const {
    co_return co_await RequireSignedIn(_membershipApi)->GetPrivateServerMemberships();
}

Task<> PrivateServerService::LeaveServerMembership(std::string serverId) const {
    co_await RequireSignedIn(_membershipApi)->DeletePrivateServerMembership(serverId);
}

// --- The player's own server ---

Task<std::optional<PrivateServerData>> PrivateServerService::GetOwnedServer() const {
    // Needs the player's full name, so a signed-in session isn't enough: without a local player,
    // this throws CancelledError.
    const Servers owned =
        co_await RequireSignedIn(_metadataApi)->GetOwnedPrivateServerList(GetLocalPlayerName());
    co_return owned.empty() ? std::nullopt : std::optional(owned.front());
}

Task<PrivateServerData> PrivateServerService::CreatePrivateServer(std::string serverName) const {
    co_await NextFrame();
    // The feature is fetched after the wait for the next frame, so a connection lost in between
    // cancels the creation.
    co_await Feature()->CreatePrivateServer(serverName);
    Make<PrivateServerCreatedEvent>()->Send();
    // The server is created through the game connection, but its data come from the metadata API.
    // If that list is still empty, the call fails although the creation itself went through.
    const std::optional<PrivateServerData> owned = co_await GetOwnedServer();
    if (!owned)
        throw FormatError("The private server has been made, but its service doesn't know it");
    co_return *owned;
}

Task<> PrivateServerService::SetServerOnline(std::string serverId) const {
    co_await RequireSignedIn(_metadataApi)->PutServerOnline(serverId);
}

Task<> PrivateServerService::SetServerOffline(std::string serverId) const {
    co_await RequireSignedIn(_metadataApi)->PutServerOffline(serverId);
}

// --- Members of the player's own server ---

Task<PrivateServerService::Members> PrivateServerService::GetServerMembersInformation(
    std::string serverId) const {
    co_return co_await RequireSignedIn(_membershipApi)->GetPrivateServerMembers(serverId);
}

Task<PrivateServerService::Members> PrivateServerService::GetServerPendingInvites(
    std::string serverId) const {
    co_return co_await RequireSignedIn(_membershipApi)->GetPendingInvites(serverId);
}

// Takes the order from the friend service and the status from two requests. Friendships with a
// status other than ESTABLISHED are left out.
Task<PrivateServerService::Members> PrivateServerService::GetFriendsListWithServerMemberStatus(
    std::string serverId) const {
    // In this order, a friend who accepts in between is in both lists, not in neither.
    const auto invited = ByUser(co_await GetServerPendingInvites(serverId));
    const auto members = ByUser(co_await GetServerMembersInformation(serverId));
    Members friends;
    for (const auto& entry : Utils::ServiceLocator::Get<Friends::FriendService>()->ByStatus(
             FriendsSystem::FriendshipStatus::ESTABLISHED)) {
        const ProfileSystem::IUserProfile& profile = *entry->Profile();
        // Members are looked up before invitations, so a friend in both lists is shown as a
        // member. If A is in both, B only invited and C in neither, the result is A's member
        // entry, B's invitation entry and an Uninvited entry built from C's profile.
        if (const PrivateServerMemberEntry* member = members.Find(profile.UserId()))
            friends.push_back(*member);
        else if (const PrivateServerMemberEntry* guest = invited.Find(profile.UserId()))
            friends.push_back(*guest);
        else
            friends.emplace_back(profile.UserId(), FullNameOf(profile), entry->IsOnline(),
                PrivateServerMemberStatus::Uninvited);
    }
    co_return friends;
}

Task<> PrivateServerService::SendPrivateServerInvitation(UserId userId, std::string serverId) const {
    co_await RequireSignedIn(_membershipApi)->PutPrivateServerInvite(serverId, userId);
    Make<PrivateServerInvitationSentEvent>()->Send();
}

Task<> PrivateServerService::RevokeServerInvitation(std::string serverId, UserId userId) const {
    co_await RequireSignedIn(_membershipApi)->DeletePendingInvite(serverId, userId);
}

Task<> PrivateServerService::RemovePlayerMembership(std::string serverId, UserId userId) const {
    co_await RequireSignedIn(_membershipApi)->DeleteMemberFromServer(serverId, userId);
}

void PrivateServerService::KickPlayerIfOnServer(UserId userId) {
    // Bound to _liveToken, so that Dispose cancels a kick that still waits for the server's
    // details.
    AttachToken(KickPlayerFromServerAsync(std::move(userId)), _liveToken.Token()).Forget();
}

Task<> PrivateServerService::KickPlayerFromServerAsync(UserId userId) {
    // Checked first to spare the request for details on other servers.
    if (_connectionController->CurrentServerType() != Gameplay::Server::IServer::ServerType::PrivateServer)
        co_return;
    const auto details = co_await GetCurrentPrivateServerDetails();
    // Read after the wait, as the local player may have left during it.
    const auto& player = _playerService->TryGetLocalPlayer();
    // Only the owner's client sends the kick; if the details couldn't be loaded, nothing is sent.
    if (details && player && details->OwnerId == player->Id())
        Feature()->KickUserFromServer(userId).Forget();
}

// --- The current server ---

Task<std::optional<PrivateServerService::CurrentPrivateServerDetails>>
PrivateServerService::GetCurrentPrivateServerDetails() {
    // Held through the wait to tell whether the answer still belongs to the current server.
    const ConnectionRef connection = _connectionController->Connection();
    if (_currentPrivateServerDetails || !connection)
        co_return _currentPrivateServerDetails;
    // The task is kept in a variable because FailureOf yields only the exception; the cancellation
    // state and the result are read from the task afterwards.
    const Task<CurrentPrivateServerDetails> request =
        connection->PrivateServer->GetCurrentPrivateServerDetails();
    const std::exception_ptr failure = co_await FailureOf(request);
    // A cancelled request is an ordinary end, so it isn't logged.
    if (failure && !request.IsCancelled())
        Log::Exception(failure);
    // The player may have changed servers meanwhile.
    if (!failure && _connectionController->Connection() == connection)
        _currentPrivateServerDetails = request.Get();
    // Returns the cache instead of the answer: details of a server that the player has left
    // meanwhile are discarded, and after a failure the result is empty unless another call has
    // filled the cache.
    co_return _currentPrivateServerDetails;
}

}
