/*
 * Answers the requests with which players list, ask for, accept and end friendships or visit a
 * friend, and sends them news of each other. A friendship is kept as two entries, one in each
 * player's profile, and both have to change together. The requests' handler changes the entry of
 * the player who asks and leaves the other to SetStatus, which also tells the other player. DataOf
 * builds the records at the time of sending.
 */
#include "localserver/Friends.h"

#include "protocol/teleport.pb.h"

namespace LocalServer {

using namespace Protocol;

Friends::Friends(Rooms& rooms, const PrivateServers& servers)
    : _rooms(rooms) {
    _rooms.OnRequest<GetFriendsRequest, GetFriendsResponse>(
        "f", [this](Player& player, const GetFriendsRequest&, GetFriendsResponse& response) {
            for (const auto& [other, status] : _rooms.Profiles().Of(player.UserId).Friends)
                *response.add_friends() = DataOf(player.UserId, other);
            return std::string();
        });
    _rooms.OnRequest<GetUserIdRequest, GetUserIdResponse>(
        "guid", [this](Player&, const GetUserIdRequest& request, GetUserIdResponse& response) {
            response.set_requesteduserid(_rooms.Profiles().FindByName(request.hashedname()));
            return std::string();
        });
    // The asking player's new status comes first, then the other's. After "fa" from A to B, A has
    // SENT_REQUEST and B has RECEIVED_REQUEST.
    OnRequest("fa", SENT_REQUEST, RECEIVED_REQUEST);
    OnRequest("acceptFr", ESTABLISHED, ESTABLISHED);
    OnRequest("rejectFr", REJECTED_REQUEST, REJECTED_REQUEST);
    // The handler keeps a reference to the private servers, so they must exist as long as it can
    // be called.
    _rooms.OnRequest<TeleportRequest, TeleportResponse>(
        "tel", [this, &servers](Player& player, const TeleportRequest& request, TeleportResponse& response) {
            const auto& friends = _rooms.Profiles().Of(player.UserId).Friends;
            const auto found = friends.find(request.friendid());
            if (found == friends.end() || found->second != ESTABLISHED)
                return std::string("NOT_FRIENDS");
            const Player* const host = _rooms.Find(request.friendid());
            // Private servers can only be entered by invitation.
            if (!host || servers.At(*host->Room))
                return std::string("USER_NOT_ONLINE");
            const int room = Rooms::MainRoomOf(host->Room->Id);
            // The response names ports but no room, so the room is noted here under the user's id.
            _rooms.SetDestination(player.UserId, room);
            const bool isPublic = room == Rooms::Main || room == Rooms::OtherSquare;
            response.set_gameservertype(isPublic ? "" : "activity");
            response.set_serveraddress("127.0.0.1");
            response.set_serverport(_rooms.Server().TcpPort());
            response.set_serverudpport(_rooms.Server().UdpPort());
            return std::string();
        });
    _rooms.OnEntered([this](Player& player, Room&) { NotifyFriendsOf(player.UserId); });
    // Friends get no message about a player who leaves a room while his Next is set.
    _rooms.OnLeft([this](Player& player, Room&) {
        if (!player.Next)
            NotifyFriendsOf(player.UserId);
    });
}

void Friends::NotifyFriendsOf(const std::string& user) {
    for (const auto& [other, status] : _rooms.Profiles().Of(user).Friends) {
        // The record is made from the friend's point of view, hence the swapped arguments. Those
        // with whom only a request is pending are passed over.
        const Player* const player = _rooms.Find(other);
        if (player && status == ESTABLISHED)
            player->Send("fc", DataOf(other, user));
    }
}

void Friends::OnRequest(const char* key, FriendshipStatus own, FriendshipStatus others) {
    _rooms.OnRequest<FriendRequest, SingleFriendResponse>(key,
        [this, own, others](Player& player, const FriendRequest& request, SingleFriendResponse& response) {
            const std::string& other = request.frienduserid();
            Profiles& profiles = _rooms.Profiles();
            if (other == player.UserId || !profiles.Knows(other) || !profiles.Of(other).Public)
                return std::string("USER_NOT_FOUND");
            auto& friends = _rooms.Profiles().Of(player.UserId).Friends;
            const auto known = friends.find(other);
            // A missing entry counts as REJECTED_REQUEST, and that status is in turn stored by
            // erasing the entry.
            const auto before = known == friends.end() ? REJECTED_REQUEST : known->second;
            // Only a request that has been received can be accepted.
            if (own == ESTABLISHED && before != RECEIVED_REQUEST)
                return std::string("NO_REQUEST");
            // A request to a player who has asked, too, accepts his request. Friends stay friends.
            const bool agree = own == SENT_REQUEST && (before == RECEIVED_REQUEST || before == ESTABLISHED);
            // The player's own side changes without an "fc" message, since the response carries
            // the new record. If B has a RECEIVED_REQUEST from A and sends "fa" himself, both
            // sides become ESTABLISHED.
            if (own == REJECTED_REQUEST)
                friends.erase(other);
            else
                friends[other] = agree ? ESTABLISHED : own;
            SetStatus(other, player.UserId, agree ? ESTABLISHED : others);
            *response.mutable_friend_() = DataOf(player.UserId, other);
            return std::string();
        });
}

FriendData Friends::DataOf(const std::string& user, const std::string& other) const {
    FriendData data;
    data.set_frienduserid(other);
    const auto& friends = _rooms.Profiles().Of(user).Friends;
    const auto found = friends.find(other);
    // A friendship that has just ended has no entry, but still yields a record, from which the
    // client learns of the end.
    data.set_status(found == friends.end() ? REJECTED_REQUEST : found->second);
    if (const auto& shown = _rooms.Profiles().Of(other).Public)
        *data.mutable_profile() = *shown;
    data.set_online(_rooms.Find(other) != nullptr);
    return data;
}

void Friends::SetStatus(const std::string& user, const std::string& other, FriendshipStatus status) {
    auto& friends = _rooms.Profiles().Of(user).Friends;
    if (status == REJECTED_REQUEST)
        friends.erase(other);
    else
        friends[other] = status;
    if (const Player* player = _rooms.Find(user))
        player->Send("fc", DataOf(user, other));
}

}
