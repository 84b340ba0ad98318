#pragma once

#include "privateserver/api/PrivateServerMetadata.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service::Data {

using Gameplay::Server::DataStructures::UserId;

// How somebody stands to a private server.
enum class PrivateServerMemberStatus { ServerMember = 0, InvitedServerMember = 1, Uninvited = 2 };

// Somebody who belongs to a private server, or may be asked to.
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
    // As in "Mia#001".
    std::string UserNickname;
    bool OnlineStatus;
    PrivateServerMemberStatus MemberStatus;
};

}
