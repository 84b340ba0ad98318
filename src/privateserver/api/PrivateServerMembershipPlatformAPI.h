#pragma once

#include "privateserver/api/APlatformAPI.h"
#include "privateserver/data/PrivateServerData.h"
#include "privateserver/data/PrivateServerMemberEntry.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// The client of the membership service, which knows the members and invitations of private servers.
class PrivateServerMembershipPlatformAPI final : public APlatformAPI {
public:
    using UserId = Gameplay::Server::DataStructures::UserId;
    using Servers = std::vector<Service::Data::PrivateServerData>;
    using Members = std::vector<Service::Data::PrivateServerMemberEntry>;

    explicit PrivateServerMembershipPlatformAPI(std::string authHeader)
        : APlatformAPI(std::move(authHeader)) {}

    // --- Members of a server, for its owner ---

    Engine::Task<Members> GetPrivateServerMembers(std::string serverId) const;
    Engine::Task<> DeleteMemberFromServer(std::string serverId, UserId memberId) const;

    Engine::Task<Members> GetPendingInvites(std::string serverId) const;
    Engine::Task<> PutPrivateServerInvite(std::string serverId, UserId userId) const;
    Engine::Task<> DeletePendingInvite(std::string serverId, UserId userId) const;

    // --- The user's servers ---

    // The servers that the user has joined.
    Engine::Task<Servers> GetPrivateServerMemberships() const;
    Engine::Task<> DeletePrivateServerMembership(std::string serverId) const;

    // The servers that invite the user.
    Engine::Task<Servers> GetUserPendingInvites() const;
    Engine::Task<> AcceptPrivateServerInvite(std::string serverId) const;
    Engine::Task<> RefusePrivateServerInvite(std::string serverId) const;

protected:
    const std::string& PlatformHost() const override;
};

}
