#include "localserver/Logins.h"

#include "protocol/enemyShooter.pb.h"
#include "protocol/login.pb.h"
#include "protocol/onboarding.pb.h"
#include "protocol/room.pb.h"

namespace LocalServer {

using namespace Protocol;

Logins::Logins(Rooms& rooms, PrivateServers& servers)
    : _rooms(rooms) {
    _rooms.Server().SetConnectHandler([](User& user) { user.Send(Wire::Connected(user.Id, user.Key)); });
    OnEntering<LoginRequest, LoginResponse>("l",
        [this, &servers](
            User& user, const LoginRequest& request, LoginResponse& response) -> std::optional<int> {
            const std::string userId = _identify(request.usertoken());
            if (userId.empty()) {
                response.mutable_header()->set_errormessage("AUTHENTICATION_FAILURE");
                return {};
            }
            _rooms.LogIn(user, userId);
            const Profile& profile = _rooms.Profiles().Of(userId);
            response.set_userid(userId);
            if (profile.Public)
                *response.mutable_profile() = *profile.Public;
            *response.mutable_inventory() = profile.Inventory();
            response.set_islatestlegalinfoagreed(profile.HasAgreedToTerms);
            return servers.RoomForLogin(userId);
        });
    OnEntering<ChangeRoomRequest, ChangeRoomResponse>("cr",
        [this](User& user, const ChangeRoomRequest& request,
            ChangeRoomResponse& response) -> std::optional<int> {
            response.set_type(request.type());
            const Player* const player = _rooms.PlayerOf(user);
            // Any other number would lead to a room of another server.
            if (player && RoomType_IsValid(request.type()))
                return Rooms::MainRoomOf(player->Room ? player->Room->Id : Rooms::Main) + request.type();
            response.mutable_header()->set_errormessage(
                player ? "UNKNOWN_ROOM_TYPE" : "AUTHENTICATION_FAILURE");
            return {};
        });
    _rooms.On<UpdateLegalInfoAgreement>(
        "linfu", [this](Player& player, Room&, const UpdateLegalInfoAgreement&) {
            _rooms.Profiles().Of(player.UserId).HasAgreedToTerms = true;
        });
    _rooms.OnEntered([this](Player& player, Room&) { _rooms.SendProfile(player); });
}

template <class Request, class Response>
void Logins::OnEntering(
    std::string key, std::function<std::optional<int>(User&, const Request&, Response&)> answer) {
    _rooms.Server().On(std::move(key), [this, answer = std::move(answer)](const ReceivedEvent& event) {
        Request request;
        if (!request.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
            return;
        Response response;
        response.mutable_header()->set_id(request.header().id());
        const std::optional<int> room = answer(event.Sender, request, response);
        const auto reply = [&] { event.Reply(response.SerializeAsString()); };
        if (room)
            _rooms.Enter(*_rooms.PlayerOf(event.Sender), *room, reply);
        else
            reply();
    });
}

}
