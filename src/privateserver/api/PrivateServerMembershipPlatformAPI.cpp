/*
 * Turns each membership operation into one request and converts the records of the replies into
 * the types that the screens use. Calls that read a list go through DoGetRequest and copy the
 * records into entries; calls that change something return no value and map certain HTTP statuses
 * to typed errors. Statuses without a mapping end as the plain PrivateServerPlatformAPIError. IDs
 * pass through PathOf, which throws before anything is sent if one is empty.
 */
#include "privateserver/api/PrivateServerMembershipPlatformAPI.h"

#include "engine/core/Runtime.h"
#include "privateserver/api/PrivateServerPlatformSettings.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

using namespace Engine;
using namespace Exceptions;
using Service::Data::PrivateServerMemberStatus;

namespace {

// The member's name is the JSON key of the list, so renaming it changes what is read from the
// reply.
struct GetPrivateServerMembersListResponse {
    std::vector<Response::PrivateServerMemberMetadata> members;

    using Fields = JsonFields<&GetPrivateServerMembersListResponse::members>;
};

struct GetPendingInvitesListResponse {
    std::vector<Response::PrivateServerMemberMetadata> invites;

    using Fields = JsonFields<&GetPendingInvitesListResponse::invites>;
};

// Serves both the memberships and the invitations of the user, whose replies have the same form.
struct GetPrivateServersResponse {
    std::vector<PrivateServerMetadata> servers;

    using Fields = JsonFields<&GetPrivateServersResponse::servers>;
};

// The records don't tell members from invited users, as their own status is about being online.
// The caller therefore passes the relation that fits its endpoint.
PrivateServerMembershipPlatformAPI::Members MembersOf(
    const std::vector<Response::PrivateServerMemberMetadata>& records, PrivateServerMemberStatus status) {
    PrivateServerMembershipPlatformAPI::Members members;
    for (const Response::PrivateServerMemberMetadata& record : records)
        members.emplace_back(record, status);
    return members;
}

}

const std::string& PrivateServerMembershipPlatformAPI::PlatformHost() const {
    return Part<PrivateServerPlatformSettings>().MembershipHost;
}

// --- Members of a server, for its owner ---

Task<PrivateServerMembershipPlatformAPI::Members> PrivateServerMembershipPlatformAPI::GetPrivateServerMembers(
    std::string serverId) const {
    const auto response = co_await DoGetRequest<GetPrivateServerMembersListResponse>(
        {PathOf({"servers", serverId, "members"})});
    co_return MembersOf(response.members, PrivateServerMemberStatus::ServerMember);
}

Task<> PrivateServerMembershipPlatformAPI::DeleteMemberFromServer(
    std::string serverId, UserId memberId) const {
    // For server "s1" and member "u7" the path is "servers/s1/members/u7". The map sets a lost
    // ownership (403) apart from a missing target (404).
    co_await DoDeleteRequest({PathOf({"servers", serverId, "members", memberId.ToString()}),
        {{403, Failure<NotOwnerError>()}, {404, Failure<PrivateServerNonExistentError>()}}});
}

Task<PrivateServerMembershipPlatformAPI::Members> PrivateServerMembershipPlatformAPI::GetPendingInvites(
    std::string serverId) const {
    const auto response =
        co_await DoGetRequest<GetPendingInvitesListResponse>({PathOf({"servers", serverId, "invites"})});
    co_return MembersOf(response.invites, PrivateServerMemberStatus::InvitedServerMember);
}

Task<> PrivateServerMembershipPlatformAPI::PutPrivateServerInvite(std::string serverId, UserId userId) const {
    // The path begins with "invites" here, while DeletePendingInvite addresses the invitation
    // below "servers". Only this call maps 409, for a user who is invited already.
    co_await DoPutRequest({PathOf({"invites", serverId, "invite", userId.ToString()}),
        {{403, Failure<NotOwnerError>()}, {404, Failure<PrivateServerNonExistentError>()},
            {409, Failure<PrivateServerInviteAlreadyExistError>()}}});
}

Task<> PrivateServerMembershipPlatformAPI::DeletePendingInvite(std::string serverId, UserId userId) const {
    co_await DoDeleteRequest({PathOf({"servers", serverId, "invites", userId.ToString()}),
        {{403, Failure<NotOwnerError>()}, {404, Failure<PrivateServerNonExistentError>()}}});
}

// --- The user's servers ---

Task<PrivateServerMembershipPlatformAPI::Servers>
PrivateServerMembershipPlatformAPI::GetPrivateServerMemberships() const {
    const auto response = co_await DoGetRequest<GetPrivateServersResponse>({"memberships"});
    // The range constructor builds each PrivateServerData through its explicit constructor for
    // membership records.
    co_return Servers(response.servers.begin(), response.servers.end());
}

Task<> PrivateServerMembershipPlatformAPI::DeletePrivateServerMembership(std::string serverId) const {
    // Here a 404 means that the user is not a member, not that the server is missing.
    co_await DoDeleteRequest({PathOf({"memberships", serverId}), {{404, Failure<NotMemberOfServerError>()}}});
}

Task<PrivateServerMembershipPlatformAPI::Servers>
PrivateServerMembershipPlatformAPI::GetUserPendingInvites() const {
    const auto response = co_await DoGetRequest<GetPrivateServersResponse>({"invites"});
    co_return Servers(response.servers.begin(), response.servers.end());
}

Task<> PrivateServerMembershipPlatformAPI::AcceptPrivateServerInvite(std::string serverId) const {
    // Accepting and refusing differ only in the last part of the path. No user is named in it; the
    // request is tied to the user by the token alone.
    co_await DoPutRequest(
        {PathOf({"invites", serverId, "accept"}), {{404, Failure<PrivateServerNonExistentError>()}}});
}

Task<> PrivateServerMembershipPlatformAPI::RefusePrivateServerInvite(std::string serverId) const {
    co_await DoPutRequest(
        {PathOf({"invites", serverId, "refuse"}), {{404, Failure<PrivateServerNonExistentError>()}}});
}

}
