#pragma once

#include "privateserver/api/PrivateServerMetadata.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service::Data {

using Gameplay::Server::DataStructures::UserId;

// A user's relation to a private server.
enum class PrivateServerMemberStatus { ServerMember = 0, InvitedServerMember = 1, Uninvited = 2 };

// A member of a private server, or a user who is or may be invited.
struct PrivateServerMemberEntry {
    PrivateServerMemberEntry(Data::UserId userId, std::string userNickname, bool onlineStatus,
        PrivateServerMemberStatus memberStatus)
        : UserId(std::move(userId))
        , UserNickname(std::move(userNickname))
        , OnlineStatus(onlineStatus)
        , MemberStatus(memberStatus) {}

    PrivateServerMemberEntry(
        const API::Response::PrivateServerMemberMetadata& member, PrivateServerMemberStatus memberStatus)
        : PrivateServerMemberEntry(
              Data::UserId(member.userId), member.userNickname, member.status == "ONLINE", memberStatus) {}

    Data::UserId UserId;
    // The full nickname, as in "Mia#001".
    std::string UserNickname;
    bool OnlineStatus;
    PrivateServerMemberStatus MemberStatus;
};

}
