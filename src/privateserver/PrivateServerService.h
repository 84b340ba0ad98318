#pragma once

#include "player/players/PlayerService.h"
#include "privateserver/api/PrivateServerMembershipPlatformAPI.h"
#include "privateserver/api/PrivateServerMetadataPlatformAPI.h"
#include "session/connection/ConnectionController.h"
#include "session/features/PrivateServerFeature.h"

#include <set>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service {

// Access to private servers: the player's own one, those that he has joined, and their members and
// invitations. Lists are not cached: each call is a request. Refused requests throw
// PrivateServerPlatformAPIError, and requests without a signed-in player throw InvalidOperationError.
// Requests that need the game server or the player's name are cancelled if the player has left the world. A
// service.
class PrivateServerService final : public Engine::Counted, public Engine::IDisposable {
public:
    using UserId = Data::UserId;
    using PrivateServerData = Data::PrivateServerData;
    using PrivateServerMemberEntry = Data::PrivateServerMemberEntry;
    using CurrentPrivateServerDetails = Server::PrivateServerFeature::CurrentPrivateServerDetails;
    using Servers = std::vector<PrivateServerData>;
    using Members = std::vector<PrivateServerMemberEntry>;

    PrivateServerService(Engine::Ref<Connection::ConnectionController> connectionController,
        Engine::Ref<Player::PlayerService> playerService);

    // --- Others' servers ---

    // The number of servers that invite the player. Updated with each connection to a game server.
    int InvitationListCount() const { return _invitationListCount.Value(); }

    Engine::EventPort<void(const int&)>& InvitationListCountChanged() {
        return _invitationListCount.Changed();
    }

    // Whether one of them has invited the player since he last looked at his private servers.
    bool HasNewInvitations() const { return !std::ranges::includes(_seenInvitations, _invitations); }

    void MarkInvitationsSeen() { _seenInvitations = _invitations; }

    Engine::Task<Servers> GetServerInvitations() const;
    Engine::Task<> AcceptInvitation(std::string serverId) const;
    Engine::Task<> RejectInvitation(std::string serverId) const;

    // The servers that the player has joined.
    Engine::Task<Servers> GetSubscribedServers() const;
    Engine::Task<> LeaveServerMembership(std::string serverId) const;

    // --- The player's own server ---

    // None if the player has no server.
    Engine::Task<std::optional<PrivateServerData>> GetOwnedServer() const;

    // Creates the player's server, or renames it if it exists. An invalid name throws a ResponseException of
    // ActivatePrivateServerResponse.
    Engine::Task<PrivateServerData> CreatePrivateServer(std::string serverName) const;

    Engine::Task<PrivateServerData> SetServerName(std::string name) const {
        return CreatePrivateServer(std::move(name));
    }

    // Fails with StatusAlreadySetPlatformAPIError if the server is online already.
    Engine::Task<> SetServerOnline(std::string serverId) const;
    // Fails with StatusAlreadySetPlatformAPIError if the server is offline already.
    Engine::Task<> SetServerOffline(std::string serverId) const;

    // --- Members of the player's own server ---

    Engine::Task<Members> GetServerMembersInformation(std::string serverId) const;
    Engine::Task<Members> GetServerPendingInvites(std::string serverId) const;

    // All friends and their status on the server, in the order of the list of friends.
    Engine::Task<Members> GetFriendsListWithServerMemberStatus(std::string serverId) const;

    Engine::Task<> SendPrivateServerInvitation(UserId userId, std::string serverId) const;
    Engine::Task<> RevokeServerInvitation(std::string serverId, UserId userId) const;
    Engine::Task<> RemovePlayerMembership(std::string serverId, UserId userId) const;

    // Kicks a user if the player is on his own server. Doesn't wait for the result.
    void KickPlayerIfOnServer(UserId userId);

    // --- The current server ---

    // None if the current server is no private one, or if the details can't be loaded.
    Engine::Task<std::optional<CurrentPrivateServerDetails>> GetCurrentPrivateServerDetails();

    void Dispose() override;

private:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;

    // Throws CancelledError if there is no connection.
    Engine::Ref<Server::PrivateServerFeature> Feature() const;
    // Throws InvalidOperationError if nobody is signed in.
    template <class TApi>
    static const Engine::Ref<TApi>& RequireSignedIn(const Engine::Ref<TApi>& api);

    void OnSessionChanged(const Engine::Ref<Connection::UserSession>& session);
    void OnServerChanged(const ConnectionRef& connection);
    void OnThemeChanged(const int& themeId);
    Engine::Task<> SetServerInvitationsAsync();
    Engine::Task<> KickPlayerFromServerAsync(UserId userId);
    // The full nickname, as in "Mia#001". Throws CancelledError if the player has left the world.
    std::string GetLocalPlayerName() const;

    const Engine::CancellationSource _liveToken;
    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Player::PlayerService> _playerService;
    // None while nobody is signed in.
    Engine::Ref<API::PrivateServerMembershipPlatformAPI> _membershipApi;
    Engine::Ref<API::PrivateServerMetadataPlatformAPI> _metadataApi;
    // Details of the current server, once they are loaded.
    std::optional<CurrentPrivateServerDetails> _currentPrivateServerDetails;
    Utils::ObservableValue<int> _invitationListCount;
    // The ids of the servers that invite the player, and of those that did so when he last looked.
    std::set<std::string> _invitations;
    std::set<std::string> _seenInvitations;
    UserId _user;
};

}
