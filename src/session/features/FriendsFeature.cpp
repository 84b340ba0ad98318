#include "session/features/FriendsFeature.h"

#include "foundation/services/ServiceLocator.h"
#include "session/friends/FriendExceptions.h"
#include "session/friends/IWriteHandle.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using namespace Friends::Exceptions;
using DataStructures::UserId;
using FriendsSystem::IWriteHandle;

namespace {

enum class Toast : bool { Hidden, Shown };

void WriteFriendshipToService(const Generated::FriendData& message, Toast toast) {
    const UserId user(message.frienduserid());
    const Ref<ProfileSystem::IUserProfile> profile =
        message.has_profile() ? ProtobufExtensions::ToValue(message.profile(), user) : nullptr;
    Utils::ServiceLocator::Get<IWriteHandle>()->UpdateFriendshipFromServer(user,
        Make<FriendsSystem::ReadOnlyFriendshipEntry>(
            profile, profile ? profile->NicknameHash() : "", message.status(), message.online()),
        toast == Toast::Shown);
}

// Waits for a reply. If the server refuses, throws an E, which nests the refusal.
template <class E, class Response>
Task<Response> RefusedAs(Task<Response> request) {
    try {
        co_return co_await request;
    } catch (const ResponseException<Response>&) {
        throw E();
    }
}

}

FriendsFeature::FriendsFeature(Ref<IServer> server)
    : Feature(std::move(server)) {
    OnRoom(EventKeys::FriendData, &FriendsFeature::OnFriendChanged);
}

void FriendsFeature::OnFriendChanged(const Generated::FriendData& message) {
    WriteFriendshipToService(message, Toast::Shown);
}

Task<> FriendsFeature::GetFriends() const {
    const auto reply =
        co_await RefusedAs<GetFriendsException>(_server->SendRoomRequest<Generated::GetFriendsResponse>(
            EventKeys::GetFriends, Generated::GetFriendsRequest()));
    for (const Generated::FriendData& record : reply.friends())
        WriteFriendshipToService(record, Toast::Hidden);
}

Task<UserId> FriendsFeature::GetUserId(std::string name, int hash) const {
    Generated::GetUserIdRequest request;
    request.set_hashedname(Format("{0}#{1:000}", name, hash));
    const auto reply =
        co_await _server->SendRoomRequest<Generated::GetUserIdResponse>(EventKeys::GetUserId, request);
    co_return UserId(reply.requesteduserid());
}

Task<> FriendsFeature::ChangeFriendshipStatus(UserId userId, FriendOperation op) const {
    Generated::FriendRequest request;
    request.set_frienduserid(userId.ToString());
    const auto send = [&](const char* key) {
        return _server->SendRoomRequest<Generated::SingleFriendResponse>(key, request);
    };
    Task<Generated::SingleFriendResponse> sent;
    switch (op) {
    case FriendOperation::Add:
        sent = RefusedAs<AddFriendException>(send(EventKeys::AddFriend));
        break;
    case FriendOperation::Accept:
        sent = RefusedAs<AcceptFriendshipException>(send(EventKeys::AcceptFriend));
        break;
    case FriendOperation::Reject:
        sent = RefusedAs<RejectFriendshipException>(send(EventKeys::RejectFriend));
        break;
    default:
        throw ArgumentOutOfRangeError("op", Format("There is no operation {0}.", op));
    }
    const Generated::SingleFriendResponse reply = co_await sent;
    if (reply.has_friend_())
        WriteFriendshipToService(reply.friend_(), Toast::Hidden);
}

Task<Generated::TeleportResponse> FriendsFeature::VisitFriend(UserId friendId) const {
    Generated::TeleportRequest request;
    request.set_friendid(friendId.ToString());
    return RefusedAs<TeleportToFriendException>(
        _server->SendRoomRequest<Generated::TeleportResponse>(EventKeys::Teleport, request));
}

}
