#pragma once

#include "player/players/PlayerService.h"
#include "privateserver/api/PrivateServerMembershipPlatformAPI.h"
#include "privateserver/api/PrivateServerMetadataPlatformAPI.h"
#include "session/connection/ConnectionController.h"
#include "session/features/PrivateServerFeature.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service {

// Private servers: the player's own one, those that he has joined, and who is a member or invited. It keeps
// no lists: each question goes to the servers. What they refuse is a PrivateServerPlatformAPIError; whoever
// isn't signed in gets an InvalidOperationError. A service.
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

    // How many servers invite the player. Counted anew with each game server that he comes to.
    int InvitationListCount() const { return _invitationListCount.Value(); }

    Engine::EventPort<void(const int&)>& InvitationListCountChanged() {
        return _invitationListCount.Changed();
    }

    Engine::Task<Servers> GetServerInvitations() const;
    Engine::Task<> AcceptInvitation(std::string serverId) const;
    Engine::Task<> RejectInvitation(std::string serverId) const;

    // Those that the player has joined.
    Engine::Task<Servers> GetSubscribedServers() const;
    Engine::Task<> LeaveServerMembership(std::string serverId) const;

    // --- The player's own server ---

    // None if he has none.
    Engine::Task<std::optional<PrivateServerData>> GetOwnedServer() const;

    // Makes it, or renames it if there is one. What is wrong with the name comes as a ResponseException of
    // ActivatePrivateServerResponse.
    Engine::Task<PrivateServerData> CreatePrivateServer(std::string serverName) const;

    Engine::Task<PrivateServerData> SetServerName(std::string name) const {
        return CreatePrivateServer(std::move(name));
    }

    // Fail with StatusAlreadySetPlatformAPIError if it is so already.
    Engine::Task<> SetServerOnline(std::string serverId) const;
    Engine::Task<> SetServerOffline(std::string serverId) const;

    // --- Its people ---

    Engine::Task<Members> GetServerMembersInformation(std::string serverId) const;
    Engine::Task<Members> GetServerPendingInvites(std::string serverId) const;

    // All friends, in the order of the list of friends, and how each of them stands to the server.
    Engine::Task<Members> GetFriendsListWithServerMemberStatus(std::string serverId) const;

    Engine::Task<> SendPrivateServerInvitation(UserId userId, std::string serverId) const;
    Engine::Task<> RevokeServerInvitation(std::string serverId, UserId userId) const;
    Engine::Task<> RemovePlayerMembership(std::string serverId, UserId userId) const;

    // Sends somebody away, if the player is on his own server. Doesn't wait for it.
    void KickPlayerIfOnServer(UserId userId);

    // --- Where the player is ---

    // None if this is no private server, or can't be found out.
    Engine::Task<std::optional<CurrentPrivateServerDetails>> GetCurrentPrivateServerDetails();

    void Dispose() override;

private:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;

    // These two throw InvalidOperationError if there is none.
    Engine::Ref<Server::PrivateServerFeature> Feature() const;
    template <class TApi>
    static const Engine::Ref<TApi>& SignedIn(const Engine::Ref<TApi>& api);

    void OnSessionChanged(const Engine::Ref<Connection::UserSession>& session);
    void OnServerChanged(const ConnectionRef& connection);
    void OnThemeChanged(const int& themeId);
    Engine::Task<> SetServerInvitationsAsync();
    Engine::Task<> KickPlayerFromServerAsync(UserId userId);
    // With its number, as in "Mia#001".
    std::string GetLocalPlayerName() const;

    const Engine::CancellationSource _liveToken;
    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Player::PlayerService> _playerService;
    // None while nobody is signed in.
    Engine::Ref<API::PrivateServerMembershipPlatformAPI> _membershipApi;
    Engine::Ref<API::PrivateServerMetadataPlatformAPI> _metadataApi;
    // Of this connection, once they are known.
    std::optional<CurrentPrivateServerDetails> _currentPrivateServerDetails;
    Utils::ObservableValue<int> _invitationListCount;
};

}
