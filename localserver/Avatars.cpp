#include "localserver/Avatars.h"

#include "localserver/Positions.h"
#include "protocol/enemyShooter.pb.h"
#include "protocol/gestures.pb.h"
#include "protocol/onboarding.pb.h"

namespace LocalServer {

using namespace Protocol;

namespace {

PlayerHealthUpdate HealthOf(const Player& player) {
    PlayerHealthUpdate update;
    update.set_entityid(player.Entity);
    update.set_health(player.Health);
    return update;
}

}

Avatars::Avatars(Rooms& rooms)
    : _rooms(rooms) {
    _rooms.OnEntered([this](Player& player, Room&) {
        // All clients assume this of a player who enters.
        player.Health = FullHealth;
        player.Gesture = 0;
        // He tells his place here once he has loaded the room.
        player.Pose.clear();
        if (_rooms.Profiles().Of(player.UserId).Public)
            Introduce(player);
    });
    HandleNames();
    HandleLooks();
    HandleHealth();
}

void Avatars::Introduce(const Player& player) const {
    const AvatarJoinedResponse joined = JoinedOf(player);
    InitialAvatars avatars;
    std::string poses;
    PlayerHealthState health;
    InitialGestures gestures;
    for (const Player* other : _rooms.PlayersIn(*player.Room)) {
        if (other != &player)
            other->Send("aj", joined);
        if (!_rooms.Profiles().Of(other->UserId).Public)
            continue;
        *avatars.add_avatars() = JoinedOf(*other);
        if (!other->Pose.empty())
            poses += PositionRecord(other->Entity, other->Pose);
        *health.add_entities() = HealthOf(*other);
        if (other->Gesture > 0) {
            GestureUpdateResponse& gesture = *gestures.add_gestures();
            gesture.set_entityid(other->Entity);
            gesture.set_itemid(other->Gesture);
        }
    }
    player.Send("eci", avatars);
    player.Send("IPC", CompressPositions(poses));
    player.Send("gin", gestures);
    player.Send("phs", health);
    player.Room->Send("phu", HealthOf(player));
}

UpdateAvatarResponse Avatars::AvatarOf(const Player& player) const {
    const Profile& profile = _rooms.Profiles().Of(player.UserId);
    UpdateAvatarResponse avatar;
    avatar.set_entityid(player.Entity);
    avatar.set_role(profile.Role);
    avatar.set_rolenickname(profile.RoleNickname);
    if (profile.Public) {
        *avatar.mutable_equippeditems() = profile.Public->equippeditems();
        *avatar.mutable_dna() = profile.Public->dna();
        avatar.set_nickname(profile.Public->nickname());
        *avatar.mutable_traits() = profile.Public->traits();
    }
    return avatar;
}

AvatarJoinedResponse Avatars::JoinedOf(const Player& player) const {
    AvatarJoinedResponse joined;
    joined.set_entityid(player.Entity);
    *joined.mutable_avatar() = AvatarOf(player);
    joined.set_userid(player.UserId);
    joined.set_roomuserid(player.Connection.Id);
    return joined;
}

void Avatars::HandleNames() {
    _rooms.OnRequest<CheckNicknameRequest, CheckNicknameResponse>(
        "ni", [this](Player&, const CheckNicknameRequest& request, CheckNicknameResponse& response) {
            response.set_status(OK);
            return _checkNickname(request.nickname());
        });
    _rooms.OnRequest<CompleteOnboardingRequest, CompleteOnboardingResponse>(
        "fo", [this](Player& player, const CompleteOnboardingRequest& request,
                  CompleteOnboardingResponse& response) {
            if (std::string refusal = _checkNickname(request.nickname()); !refusal.empty())
                return refusal;
            Profiles& profiles = _rooms.Profiles();
            PublicProfile& shown = profiles.Of(player.UserId).Public.emplace();
            shown.set_nickname(request.nickname() + "#" + profiles.FreeHash(request.nickname()));
            *shown.mutable_dna() = request.dna();
            *shown.mutable_equippeditems() = request.equippeditems();
            response.set_userid(player.UserId);
            response.set_status(OK);
            *response.mutable_profile() = shown;
            Introduce(player);
            return std::string();
        });
    _rooms.OnRequest<UpdateRoleNicknameRequest, UpdateRoleNicknameResponse>(
        "ecus", [this](Player& player, const UpdateRoleNicknameRequest& request,
                    UpdateRoleNicknameResponse& response) {
            response.set_status(OK);
            if (std::string refusal =
                    request.rolenickname().empty() ? "" : _checkNickname(request.rolenickname());
                !refusal.empty())
                return refusal;
            _rooms.Profiles().Of(player.UserId).RoleNickname = request.rolenickname();
            player.Room->Send("ecu", AvatarOf(player));
            return std::string();
        });
}

void Avatars::HandleLooks() {
    _rooms.On<UpdateAvatarRequest>(
        "ecu", [this](Player& player, Room& room, const UpdateAvatarRequest& request) {
            Profile& profile = _rooms.Profiles().Of(player.UserId);
            if (!profile.Public)
                return;
            *profile.Public->mutable_dna() = request.dna();
            *profile.Public->mutable_equippeditems() = request.newitems();
            room.Send("ecu", AvatarOf(player));
        });
    _rooms.On<UpdateRoleRequest>(
        "ecur", [this](Player& player, Room& room, const UpdateRoleRequest& request) {
            _rooms.Profiles().Of(player.UserId).Role = request.role();
            room.Send("ecu", AvatarOf(player));
        });
    _rooms.On<UpdateTraitsRequest>(
        "ecut", [this](Player& player, Room& room, const UpdateTraitsRequest& request) {
            Profile& profile = _rooms.Profiles().Of(player.UserId);
            if (!profile.Public)
                return;
            *profile.Public->mutable_traits() = request.traits();
            room.Send("ecu", AvatarOf(player));
        });
    _rooms.On<GestureUpdateRequest>(
        "gup", [](Player& player, Room& room, const GestureUpdateRequest& request) {
            player.Gesture = request.itemid();
            GestureUpdateResponse update;
            update.set_entityid(player.Entity);
            update.set_itemid(request.itemid());
            room.Send("gup", update);
        });
}

void Avatars::SetHealth(Player& player, const Room& room, double health) {
    player.Health = health;
    room.Send("phu", HealthOf(player));
}

void Avatars::HandleHealth() {
    _rooms.On<EnemyHitPlayerMessage>(
        "esehp", [](Player& player, Room& room, const EnemyHitPlayerMessage& hit) {
            // Damage and health are both percentages of the full health.
            SetHealth(player, room, std::max(player.Health - static_cast<double>(hit.damage()), 0.0));
        });
}

}
