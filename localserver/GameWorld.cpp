#include "localserver/GameWorld.h"

#include "localserver/Positions.h"
#include "protocol/enemyShooter.pb.h"
#include "protocol/onboarding.pb.h"
#include "protocol/privateProfile.pb.h"
#include "protocol/purchase.pb.h"
#include "protocol/room.pb.h"
#include "protocol/teleport.pb.h"

#include <fmt/format.h>

namespace LocalServer {

namespace {

// How many items each kind has room for: an item's id divided by it is its kind.
constexpr int ItemsOfAKind = 100'000;
constexpr int HouseKind = 5;
constexpr int VehicleKind = 6;

// How the ids of entities begin that no scene has brought.
constexpr std::string_view CreatedHere = "entity-";

// Whoever sits there moves the vehicle: its entity's id with this behind it.
constexpr std::string_view DriverSeat = "driver";

// Seats, doors and devices are called by their thing's id with more behind it. A digit there makes it the id
// of another thing: "entity-10" is no part of "entity-1".
bool IsPartOf(std::string_view part, std::string_view thing) {
    return part.size() > thing.size() && part.starts_with(thing) &&
           !(part[thing.size()] >= '0' && part[thing.size()] <= '9');
}

template <class List, class Fill>
std::string ListOf(const std::map<std::string, WorldEntity>& entities, const Fill& fill) {
    List list;
    for (const auto& [id, entity] : entities)
        fill(list, id, entity);
    return list.SerializeAsString();
}

}

GameWorld::GameWorld(GameServer& server, std::filesystem::path profilesFile, Shop::Clock playersClock)
    : _server(server)
    , _profiles(std::move(profilesFile))
    , _shop(std::move(playersClock)) {
    _server.SetWelcome([](User& user) { user.Send(Wire::Connected(user.Id, user.Key)); });
    _server.SetFarewell([this](User& user, int room) { Leave(user, room); });
    _server.OnTick([this] {
        for (auto& [id, room] : _rooms) {
            if (!room.Moved.empty())
                _server.SendToRoom(
                    id, Wire::RoomEvent("EPC", CompressPositions(std::exchange(room.Moved, ""))));
        }
        _profiles.Save();
    });
    HandleAccounts();
    HandleFriends();
    HandleAvatars();
    HandleMovement();
    HandleThings();
    HandleProperty();
    HandlePurchases();
}

void GameWorld::SetIdentification(std::function<std::string(const std::string&)> identify) {
    _identify = std::move(identify);
}

void GameWorld::SetNicknameCheck(std::function<std::string(const std::string&)> check) {
    _checkNickname = std::move(check);
}

template <class Message>
void GameWorld::On(std::string key, std::function<void(Player&, Room&, const Message&)> handle) {
    _server.On(std::move(key), [this, handle = std::move(handle)](const ReceivedEvent& event) {
        const auto player = _players.find(event.Sender.Id);
        Message message;
        if (player != _players.end() && event.Sender.Room() &&
            message.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
            handle(player->second, _rooms[player->second.Room], message);
    });
}

template <class Request, class Response>
void GameWorld::OnRequest(
    std::string key, std::function<std::string(Player&, const Request&, Response&)> answer) {
    _server.OnRequest<Request, Response>(std::move(key),
        [this, answer = std::move(answer)](User& user, const Request& request, Response& response) {
            response.mutable_header()->set_errormessage(answer(_players.at(user.Id), request, response));
        });
}

// A request from outside a room would never be answered, so the user is in one before he hears of it; and the
// client prepares itself for what stands there when it has the answer, so that comes behind it.
template <class Request, class Response>
void GameWorld::OnEntering(
    std::string key, std::function<std::optional<int>(User&, const Request&, Response&)> answer) {
    _server.On(std::move(key), [this, answer = std::move(answer)](const ReceivedEvent& event) {
        Request request;
        if (!request.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
            return;
        Response response;
        response.mutable_header()->set_id(request.header().id());
        const std::optional<int> room = answer(event.Sender, request, response);
        if (room) {
            _server.Join(event.Sender, *room);
            _players.at(event.Sender.Id).Room = *room;
        }
        event.Reply(response.SerializeAsString());
        if (!room)
            return;
        const Player& player = _players.at(event.Sender.Id);
        SendState(event.Sender, player);
        if (_profiles.Of(player.UserId).Public)
            Announce(player);
    });
}

bool GameWorld::Knows(const std::string& entity) {
    return _server.Locked([&] { return _rooms[MainRoom].Entities.contains(entity); });
}

std::string GameWorld::EntityOf(const std::string& userId) const {
    return _server.Locked([&] {
        std::string entity;
        for (const auto& [id, player] : _players) {
            if (player.UserId == userId)
                entity = player.Entity;
        }
        return entity;
    });
}

// --- Accounts ---

void GameWorld::HandleAccounts() {
    using namespace Protocol;
    OnEntering<LoginRequest, LoginResponse>(
        "l", [this](User& user, const LoginRequest& request, LoginResponse& response) -> std::optional<int> {
            const std::string userId = _identify(request.usertoken());
            if (userId.empty()) {
                response.mutable_header()->set_errormessage("AUTHENTICATION_FAILURE");
                return {};
            }
            Player& player = _players[user.Id];
            player = {};
            player.UserId = userId;
            // Clients read his number off it.
            player.Entity = std::to_string(user.Id);
            const Profile& profile = _profiles.Of(userId);
            response.set_userid(userId);
            if (profile.Public)
                *response.mutable_profile() = *profile.Public;
            *response.mutable_inventory() = profile.Inventory();
            response.set_islatestlegalinfoagreed(profile.HasAgreed);
            return MainRoom;
        });
    OnEntering<ChangeRoomRequest, ChangeRoomResponse>("cr",
        [this](User& user, const ChangeRoomRequest& request,
            ChangeRoomResponse& response) -> std::optional<int> {
            response.set_type(request.type());
            if (_players.contains(user.Id))
                return MainRoom + request.type();
            response.mutable_header()->set_errormessage("AUTHENTICATION_FAILURE");
            return {};
        });
    OnRequest<CheckNicknameRequest, CheckNicknameResponse>(
        "ni", [this](Player&, const CheckNicknameRequest& request, CheckNicknameResponse& response) {
            response.set_status(OK);
            return _checkNickname(request.nickname());
        });
    OnRequest<CompleteOnboardingRequest, CompleteOnboardingResponse>(
        "fo", [this](Player& player, const CompleteOnboardingRequest& request,
                  CompleteOnboardingResponse& response) {
            if (std::string refusal = _checkNickname(request.nickname()); !refusal.empty())
                return refusal;
            Profile& profile = _profiles.Of(player.UserId);
            PublicProfile& shown = profile.Public.emplace();
            shown.set_nickname(request.nickname() + "#" + _profiles.FreeHash(request.nickname()));
            *shown.mutable_dna() = request.dna();
            *shown.mutable_equippeditems() = request.equippeditems();
            response.set_userid(player.UserId);
            response.set_status(OK);
            *response.mutable_profile() = shown;
            Announce(player);
            return std::string();
        });
    OnRequest<UpdateRoleNicknameRequest, UpdateRoleNicknameResponse>(
        "ecus", [this](Player& player, const UpdateRoleNicknameRequest& request,
                    UpdateRoleNicknameResponse& response) {
            response.set_status(OK);
            if (std::string refusal =
                    request.rolenickname().empty() ? "" : _checkNickname(request.rolenickname());
                !refusal.empty())
                return refusal;
            _profiles.Of(player.UserId).RoleNickname = request.rolenickname();
            Tell(player.Room, "ecu", AvatarOf(player));
            return std::string();
        });
    On<UpdateLegalInfoAgreement>("linfu", [this](Player& player, Room&, const UpdateLegalInfoAgreement&) {
        _profiles.Of(player.UserId).HasAgreed = true;
    });
    OnRequest<IsRunningEnemyShooterRequest, IsRunningEnemyShooterResponse>(
        "esir", [](Player&, const IsRunningEnemyShooterRequest&, IsRunningEnemyShooterResponse& response) {
            response.set_isrunningenemyshooter(false);
            return std::string();
        });
}

// --- Players in a room ---

void GameWorld::Announce(const Player& player) {
    int roomUserId = 0;
    FindPlayer(player.UserId, &roomUserId);
    const Protocol::AvatarJoinedResponse joined = JoinedOf(player, roomUserId);
    for (User* user : _server.UsersIn(player.Room)) {
        if (user->Id != roomUserId)
            user->Send(Wire::RoomEvent("aj", joined.SerializeAsString()));
    }
    Protocol::InitialAvatars avatars;
    std::string poses;
    Protocol::PlayerHealthState health;
    Protocol::InitialGestures gestures;
    for (const User* user : _server.UsersIn(player.Room)) {
        const auto other = _players.find(user->Id);
        if (other == _players.end() || !_profiles.Of(other->second.UserId).Public)
            continue;
        *avatars.add_avatars() = JoinedOf(other->second, user->Id);
        if (!other->second.Pose.empty())
            poses += PositionRecord(other->second.Entity, other->second.Pose);
        Protocol::PlayerHealthUpdate& state = *health.add_entities();
        state.set_entityid(other->second.Entity);
        state.set_health(other->second.Health);
        if (other->second.Gesture > 0) {
            Protocol::GestureUpdateResponse& gesture = *gestures.add_gestures();
            gesture.set_entityid(other->second.Entity);
            gesture.set_itemid(other->second.Gesture);
        }
    }
    User& self = _server.UserOf(roomUserId);
    self.Send(Wire::RoomEvent("eci", avatars.SerializeAsString()));
    self.Send(Wire::RoomEvent("IPC", CompressPositions(poses)));
    self.Send(Wire::RoomEvent("gin", gestures.SerializeAsString()));
    self.Send(Wire::RoomEvent("phs", health.SerializeAsString()));
    Protocol::PlayerHealthUpdate own;
    own.set_entityid(player.Entity);
    own.set_health(player.Health);
    Tell(player.Room, "phu", own);
}

// What stands in the room, and what the player has.
void GameWorld::SendState(User& user, const Player& player) {
    using namespace Protocol;
    const Room& room = _rooms[player.Room];
    const auto send = [&](std::string_view key, const std::string& payload) {
        user.Send(Wire::RoomEvent(key, payload));
    };
    InitialPrivateProfile own;
    *own.mutable_private_()->mutable_inventory() = _profiles.Of(player.UserId).Inventory();
    send("pp", own.SerializeAsString());
    send("ies", ListOf<InitialEntityState>(room.Entities, [](auto& list, auto& id, auto& entity) {
        if (!entity.Item)
            return;
        EntityCreated& created = *list.add_entities();
        created.set_entityid(id);
        created.set_itemid(*entity.Item);
    }));
    std::string poses;
    for (const auto& [id, entity] : room.Entities) {
        if (!entity.Pose.empty())
            poses += PositionRecord(id, entity.Pose);
    }
    send("EPI", CompressPositions(poses));
    send("pos", ListOf<StatePublicOwner>(room.Entities, [this](auto& list, auto& id, auto& entity) {
        if (entity.Owner.empty() || !entity.Color)
            return;
        UpdatePublicOwner& owner = *list.add_entities();
        owner.set_entityid(id);
        owner.set_owner(EntityOf(entity.Owner));
    }));
    send("ecs", ListOf<EntityColorState>(room.Entities, [](auto& list, auto& id, auto& entity) {
        if (!entity.Color)
            return;
        EntityColorUpdate& color = *list.add_entities();
        color.set_entityid(id);
        color.set_color(*entity.Color);
    }));
    send("ls", ListOf<LockableState>(room.Entities, [](auto& list, auto& id, auto& entity) {
        if (!entity.IsLocked)
            return;
        UpdateLockable& lock = *list.add_entities();
        lock.set_entityid(id);
        lock.set_locked(*entity.IsLocked);
    }));
    send("emi", ListOf<InitialModeState>(room.Entities, [](auto& list, auto& id, auto& entity) {
        if (!entity.Mode)
            return;
        EntityModeUpdated& mode = *list.add_entities();
        mode.set_entityid(id);
        mode.set_state(*entity.Mode);
    }));
    send("audios", ListOf<AudioSourceState>(room.Entities, [](auto& list, auto& id, auto& entity) {
        // Only the music of houses and vehicles: old bells and horns would all sound at once.
        if (!entity.Audio || !entity.Color)
            return;
        AudioSourceUpdate& audio = *list.add_entities();
        audio.set_entityid(id);
        audio.set_audio(*entity.Audio);
    }));
    send("ewi", ListOf<InitialWishState>(room.Entities, [](auto& list, auto& id, auto& entity) {
        if (!entity.Wish)
            return;
        EntityWishUpdated& wish = *list.add_entities();
        wish.set_entityid(id);
        wish.set_wisheditemid(*entity.Wish);
    }));
    InitialSlotsState slots;
    for (const auto& [slot, occupant] : room.Slots) {
        UpdateEntitySlotResponse& state = *slots.add_slots();
        state.set_entityid(slot);
        state.set_placeable(occupant);
        state.set_occupying(true);
    }
    send("iss", slots.SerializeAsString());
}

void GameWorld::Leave(User& user, int roomId) {
    const auto found = _players.find(user.Id);
    if (found == _players.end())
        return;
    const Player& player = found->second;
    Room& room = _rooms[roomId];
    FreeSlotOf(room, roomId, player.Entity);
    std::vector<std::string> gone;
    for (const auto& [id, entity] : room.Entities) {
        // What lies in the world stays; what he holds, his house and his vehicle go with him.
        const bool isProperty = entity.Color.has_value();
        const bool isHeld = std::ranges::any_of(room.Slots, [&](const auto& slot) {
            return slot.second == id && slot.first.starts_with(player.Entity + "+");
        });
        if (entity.Item && ((isProperty && entity.Owner == player.UserId) || isHeld))
            gone.push_back(id);
    }
    for (const std::string& id : gone)
        Destroy(room, roomId, id);
}

Protocol::UpdateAvatarResponse GameWorld::AvatarOf(const Player& player) {
    const Profile& profile = _profiles.Of(player.UserId);
    Protocol::UpdateAvatarResponse avatar;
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

Protocol::AvatarJoinedResponse GameWorld::JoinedOf(const Player& player, int roomUserId) {
    Protocol::AvatarJoinedResponse joined;
    joined.set_entityid(player.Entity);
    *joined.mutable_avatar() = AvatarOf(player);
    joined.set_userid(player.UserId);
    joined.set_roomuserid(roomUserId);
    return joined;
}

GameWorld::Player* GameWorld::FindPlayer(const std::string& userId, int* roomUserId) {
    for (auto& [id, player] : _players) {
        if (player.UserId != userId || !_server.UserOf(id).Room())
            continue;
        if (roomUserId)
            *roomUserId = id;
        return &player;
    }
    return nullptr;
}

// --- Friends and chat ---

Protocol::FriendData GameWorld::FriendDataOf(const std::string& user, const std::string& other) {
    Protocol::FriendData data;
    data.set_frienduserid(other);
    const auto& friends = _profiles.Of(user).Friends;
    const auto found = friends.find(other);
    data.set_status(found == friends.end() ? Protocol::REJECTED_REQUEST : found->second);
    if (const auto& shown = _profiles.Of(other).Public)
        *data.mutable_profile() = *shown;
    data.set_online(FindPlayer(other) != nullptr);
    return data;
}

// Also tells the user, if he is there.
void GameWorld::SetFriendship(
    const std::string& user, const std::string& other, Protocol::FriendshipStatus status) {
    auto& friends = _profiles.Of(user).Friends;
    if (status == Protocol::REJECTED_REQUEST)
        friends.erase(other);
    else
        friends[other] = status;
    int roomUserId = 0;
    if (FindPlayer(user, &roomUserId))
        _server.UserOf(roomUserId).Send(Wire::RoomEvent("fc", FriendDataOf(user, other).SerializeAsString()));
}

void GameWorld::HandleFriends() {
    using namespace Protocol;
    OnRequest<GetFriendsRequest, GetFriendsResponse>(
        "f", [this](Player& player, const GetFriendsRequest&, GetFriendsResponse& response) {
            for (const auto& [other, status] : _profiles.Of(player.UserId).Friends)
                *response.add_friends() = FriendDataOf(player.UserId, other);
            return std::string();
        });
    OnRequest<GetUserIdRequest, GetUserIdResponse>(
        "guid", [this](Player&, const GetUserIdRequest& request, GetUserIdResponse& response) {
            response.set_requesteduserid(_profiles.FindByName(request.hashedname()));
            return std::string();
        });
    const auto onRequest = [this](const char* key, FriendshipStatus own, FriendshipStatus others) {
        OnRequest<FriendRequest, SingleFriendResponse>(key, [this, own, others](Player& player,
                                                                const FriendRequest& request,
                                                                SingleFriendResponse& response) {
            const std::string& other = request.frienduserid();
            if (other == player.UserId || !_profiles.Of(other).Public)
                return std::string("USER_NOT_FOUND");
            auto& friends = _profiles.Of(player.UserId).Friends;
            const auto known = friends.find(other);
            const auto before = known == friends.end() ? REJECTED_REQUEST : known->second;
            // One can only accept what was asked.
            if (own == ESTABLISHED && before != RECEIVED_REQUEST)
                return std::string("NO_REQUEST");
            // Who asks back accepts, and friends who are asked again stay friends.
            const bool agree = own == SENT_REQUEST && (before == RECEIVED_REQUEST || before == ESTABLISHED);
            if (own == REJECTED_REQUEST)
                friends.erase(other);
            else
                friends[other] = agree ? ESTABLISHED : own;
            SetFriendship(other, player.UserId, agree ? ESTABLISHED : others);
            *response.mutable_friend_() = FriendDataOf(player.UserId, other);
            return std::string();
        });
    };
    onRequest("fa", SENT_REQUEST, RECEIVED_REQUEST);
    onRequest("acceptFr", ESTABLISHED, ESTABLISHED);
    onRequest("rejectFr", REJECTED_REQUEST, REJECTED_REQUEST);
    OnRequest<TeleportRequest, TeleportResponse>(
        "tel", [this](Player& player, const TeleportRequest& request, TeleportResponse& response) {
            const auto& friends = _profiles.Of(player.UserId).Friends;
            const auto found = friends.find(request.friendid());
            if (found == friends.end() || found->second != ESTABLISHED)
                return std::string("NOT_FRIENDS");
            if (!FindPlayer(request.friendid()))
                return std::string("USER_NOT_ONLINE");
            response.set_serveraddress(_address);
            response.set_serverport(_server.TcpPort());
            response.set_serverudpport(_server.UdpPort());
            return std::string();
        });
    _server.On("m", [this](const ReceivedEvent& event) {
        SendChatMessage line;
        if (!event.Sender.Room() ||
            !line.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
            return;
        BroadcastChatMessage broadcast;
        broadcast.set_channel(line.channel());
        broadcast.set_senderroomuserid(event.Sender.Id);
        broadcast.set_message(line.message());
        Tell(*event.Sender.Room(), "m", broadcast);
    });
    _server.On("itm", [this](const ReceivedEvent& event) {
        IsTypingRequest typing;
        if (!event.Sender.Room() ||
            !typing.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
            return;
        IsTypingBroadcast broadcast;
        broadcast.set_roomuserid(event.Sender.Id);
        broadcast.set_istyping(typing.istyping());
        Tell(*event.Sender.Room(), "itm", broadcast);
    });
}

// --- Avatars ---

void GameWorld::HandleAvatars() {
    using namespace Protocol;
    On<UpdateAvatarRequest>("ecu", [this](Player& player, Room&, const UpdateAvatarRequest& request) {
        Profile& profile = _profiles.Of(player.UserId);
        if (!profile.Public)
            return;
        *profile.Public->mutable_dna() = request.dna();
        *profile.Public->mutable_equippeditems() = request.newitems();
        Tell(player.Room, "ecu", AvatarOf(player));
    });
    On<UpdateRoleRequest>("ecur", [this](Player& player, Room&, const UpdateRoleRequest& request) {
        _profiles.Of(player.UserId).Role = request.role();
        Tell(player.Room, "ecu", AvatarOf(player));
    });
    On<UpdateTraitsRequest>("ecut", [this](Player& player, Room&, const UpdateTraitsRequest& request) {
        Profile& profile = _profiles.Of(player.UserId);
        if (!profile.Public)
            return;
        *profile.Public->mutable_traits() = request.traits();
        Tell(player.Room, "ecu", AvatarOf(player));
    });
    On<GestureUpdateRequest>("gup", [this](Player& player, Room&, const GestureUpdateRequest& request) {
        player.Gesture = request.itemid();
        GestureUpdateResponse update;
        update.set_entityid(player.Entity);
        update.set_itemid(request.itemid());
        Tell(player.Room, "gup", update);
    });
    const auto setHealth = [this](Player& player, double health) {
        player.Health = health;
        PlayerHealthUpdate update;
        update.set_entityid(player.Entity);
        update.set_health(health);
        Tell(player.Room, "phu", update);
    };
    On<EnemyHitPlayerMessage>("esehp", [setHealth](Player& player, Room&, const EnemyHitPlayerMessage& hit) {
        // The damage is in hundredths of full health, and so is the health.
        setHealth(player, std::max(player.Health - static_cast<double>(hit.damage()), 0.0));
    });
    On<Request>("esprs", [setHealth](Player& player, Room&, const Request&) { setHealth(player, 100); });
}

// --- Movement ---

void GameWorld::HandleMovement() {
    _server.On("PPU", [this](const ReceivedEvent& event) {
        const auto player = _players.find(event.Sender.Id);
        if (player == _players.end() || !event.Sender.Room() || event.Payload.size() != PoseSize)
            return;
        player->second.Pose = event.Payload;
        Room& room = _rooms[player->second.Room];
        room.Moved += PositionRecord(player->second.Entity, event.Payload);
        for (auto& [id, entity] : room.Entities) {
            const auto driver = room.Slots.find(id + std::string(DriverSeat));
            if (driver != room.Slots.end() && driver->second == player->second.Entity)
                entity.Pose = event.Payload;
        }
    });
    _server.On("EPU", [this](const ReceivedEvent& event) {
        const auto player = _players.find(event.Sender.Id);
        const std::size_t length = event.Payload.empty() ? 0 : static_cast<unsigned char>(event.Payload[0]);
        if (player == _players.end() || !event.Sender.Room() || event.Payload.size() != 1 + length + PoseSize)
            return;
        Room& room = _rooms[player->second.Room];
        const std::string id(event.Payload.substr(1, length));
        // A vehicle that goes while somebody drives it is told of once more.
        if (id.starts_with(CreatedHere) && !room.Entities.contains(id))
            return;
        room.Entities[id].Pose = event.Payload.substr(1 + length);
        room.Moved += event.Payload;
    });
}

// --- Slots, hands and things ---

void GameWorld::TellSlot(int room, const std::string& slot, const std::string& occupant, bool isOccupied) {
    Protocol::UpdateEntitySlotResponse update;
    update.set_entityid(slot);
    update.set_placeable(occupant);
    update.set_occupying(isOccupied);
    Tell(room, "suc", update);
}

void GameWorld::TellDestroyed(int room, const std::string& entity) {
    Protocol::EntityDestroyed destroyed;
    destroyed.set_entityid(entity);
    Tell(room, "ied", destroyed);
}

void GameWorld::FreeSlotOf(Room& room, int roomId, const std::string& occupant) {
    for (auto slot = room.Slots.begin(); slot != room.Slots.end();) {
        if (slot->second != occupant) {
            ++slot;
            continue;
        }
        TellSlot(roomId, slot->first, occupant, false);
        slot = room.Slots.erase(slot);
    }
}

std::string GameWorld::NewEntity(Room& room, int roomId, int item, const std::string& owner) {
    // Its parts are called by its id with more behind it, so none may begin like another one.
    const std::string id = fmt::format("{}{}-", CreatedHere, ++_entitiesSoFar);
    WorldEntity& entity = room.Entities[id];
    entity.Item = item;
    entity.Owner = owner;
    Protocol::EntityCreated created;
    created.set_entityid(id);
    created.set_itemid(item);
    Tell(roomId, "iec", created);
    return id;
}

void GameWorld::Destroy(Room& room, int roomId, const std::string& entity) {
    FreeSlotOf(room, roomId, entity);
    TellDestroyed(roomId, entity);
    std::erase_if(
        room.Slots, [&](const auto& slot) { return slot.first == entity || IsPartOf(slot.first, entity); });
    std::erase_if(room.Entities, [&](const auto& other) {
        return other.first == entity || (IsPartOf(other.first, entity) && !other.second.Item);
    });
}

void GameWorld::HandleThings() {
    using namespace Protocol;
    On<UpdateEntitySlotRequest>(
        "seu", [this](Player& player, Room& room, const UpdateEntitySlotRequest& request) {
            const auto taken = room.Slots.find(request.entityid());
            if (!request.occupying()) {
                if (taken != room.Slots.end() && taken->second == request.placeable())
                    FreeSlotOf(room, player.Room, request.placeable());
                return;
            }
            if (taken != room.Slots.end())
                return;
            FreeSlotOf(room, player.Room, request.placeable());
            room.Slots[request.entityid()] = request.placeable();
            TellSlot(player.Room, request.entityid(), request.placeable(), true);
        });
    const auto hold = [this](Player& player, Room& room, const std::string& hand, const std::string& held) {
        const auto slot = room.Slots.find(hand);
        const std::string before = slot == room.Slots.end() ? "" : slot->second;
        room.Slots[hand] = held;
        TellSlot(player.Room, hand, held, true);
        if (before.empty() || before == held)
            return;
        room.Entities.erase(before);
        TellDestroyed(player.Room, before);
    };
    On<HoldEntity>("he", [this, hold](Player& player, Room& room, const HoldEntity& request) {
        const std::string thing = NewEntity(room, player.Room, request.itemid(), player.UserId);
        hold(player, room, request.handslotentityid(), thing);
    });
    On<HoldExistingEntity>("hee", [hold](Player& player, Room& room, const HoldExistingEntity& request) {
        const bool isHeld = std::ranges::any_of(
            room.Slots, [&](const auto& slot) { return slot.second == request.entityid(); });
        if (room.Entities.contains(request.entityid()) && !isHeld)
            hold(player, room, request.handslotentity(), request.entityid());
    });
    On<DropEntity>("de", [this](Player& player, Room& room, const DropEntity& request) {
        const auto entity = room.Entities.find(request.entityid());
        if (entity == room.Entities.end())
            return;
        FreeSlotOf(room, player.Room, request.entityid());
        const Vector& place = request.transform().pos();
        std::string pose(1, '\0');
        for (const float value : {place.x(), place.y(), place.z(), request.transform().rot().y()})
            pose += Wire::Number(std::bit_cast<std::int32_t>(value));
        entity->second.Pose = pose;
        room.Moved += PositionRecord(entity->first, pose);
    });
    On<EntityDestroyed>("ied", [this](Player& player, Room& room, const EntityDestroyed& request) {
        const auto entity = room.Entities.find(request.entityid());
        // Houses and vehicles go by requests of their own, which only their owners can make.
        if (entity != room.Entities.end() && !entity->second.Color)
            Destroy(room, player.Room, request.entityid());
    });
    // Every client asks for a thing's first state; that changes nothing.
    const auto setMode = [this](Player& player, Room& room, const std::string& id, int state) {
        std::optional<int>& mode = room.Entities[id].Mode;
        if (mode.value_or(0) == state)
            return;
        mode = state;
        EntityModeUpdated update;
        update.set_entityid(id);
        update.set_state(state);
        Tell(player.Room, "emu", update);
    };
    On<EntityModeUpdated>("emu", [setMode](Player& player, Room& room, const EntityModeUpdated& request) {
        std::optional<int>& mode = room.Entities[request.entityid()].Mode;
        // What a hand holds can be used again and again.
        if (request.state() != 0)
            mode.reset();
        setMode(player, room, request.entityid(), request.state());
    });
    On<EntityModeUpdated>("eimu", [setMode](Player& player, Room& room, const EntityModeUpdated& request) {
        setMode(player, room, request.entityid(), request.state());
    });
    On<ToggleInteraction>("ti", [setMode](Player& player, Room& room, const ToggleInteraction& request) {
        for (const std::string& receiver : request.receivers())
            setMode(player, room, receiver, request.toggleon() ? 1 : 0);
    });
    On<EntityWishUpdated>("ewu", [this](Player& player, Room& room, const EntityWishUpdated& request) {
        room.Entities[request.entityid()].Wish = request.wisheditemid();
        Tell(player.Room, "ewu", request);
    });
}

// --- Houses and vehicles ---

std::string GameWorld::PropertyOf(const Room& room, const std::string& userId, int kind) const {
    for (const auto& [id, entity] : room.Entities) {
        if (entity.Owner == userId && entity.Item && *entity.Item / ItemsOfAKind == kind)
            return id;
    }
    return "";
}

bool GameWorld::Owns(const Room& room, const Player& player, const std::string& entity) const {
    const auto found = room.Entities.find(entity);
    return found != room.Entities.end() && found->second.Owner == player.UserId;
}

void GameWorld::HandleProperty() {
    using namespace Protocol;
    // Takes the place of what the player had of this kind, and tells whose it is.
    const auto create = [this](Player& player, Room& room, int item, int color) {
        const std::string before = PropertyOf(room, player.UserId, item / ItemsOfAKind);
        if (!before.empty())
            Destroy(room, player.Room, before);
        const std::string id = NewEntity(room, player.Room, item, player.UserId);
        room.Entities[id].Color = color;
        UpdatePublicOwner owner;
        owner.set_entityid(id);
        owner.set_owner(player.Entity);
        Tell(player.Room, "pou", owner);
        EntityColorUpdate tint;
        tint.set_entityid(id);
        tint.set_color(color);
        Tell(player.Room, "ecou", tint);
        return id;
    };
    On<CreateHouseRequest>(
        "chouse", [this, create](Player& player, Room& room, const CreateHouseRequest& request) {
            if (request.itemid() / ItemsOfAKind != HouseKind || room.Slots.contains(request.slotid()))
                return;
            const std::string house = create(player, room, request.itemid(), request.color());
            room.Slots[request.slotid()] = house;
            TellSlot(player.Room, request.slotid(), house, true);
        });
    On<CreateVehicleRequest>(
        "cvehicle", [this, create](Player& player, Room& room, const CreateVehicleRequest& request) {
            if (request.itemid() / ItemsOfAKind != VehicleKind)
                return;
            const std::string vehicle = create(player, room, request.itemid(), request.color());
            const Vector& place = request.transform().pos();
            std::string pose(1, '\0');
            for (const float value : {place.x(), place.y(), place.z(), request.transform().rot().y()})
                pose += Wire::Number(std::bit_cast<std::int32_t>(value));
            room.Entities[vehicle].Pose = pose;
            _server.SendToRoom(
                player.Room, Wire::RoomEvent("EPI", CompressPositions(PositionRecord(vehicle, pose))));
        });
    const auto destroy = [this](Player& player, Room& room, const std::string& id) {
        if (Owns(room, player, id))
            Destroy(room, player.Room, id);
    };
    On<DestroyHouse>("dh", [destroy](Player& player, Room& room, const DestroyHouse& request) {
        destroy(player, room, request.entityid());
    });
    On<DestroyVehicleRequest>(
        "dvehicle", [destroy](Player& player, Room& room, const DestroyVehicleRequest& request) {
            destroy(player, room, request.entityid());
        });
    On<UpdateLockableRequest>(
        "ulock", [this](Player& player, Room& room, const UpdateLockableRequest& request) {
            if (!Owns(room, player, request.entityid()))
                return;
            room.Entities[request.entityid()].IsLocked = request.locked();
            UpdateLockable update;
            update.set_entityid(request.entityid());
            update.set_locked(request.locked());
            Tell(player.Room, "lu", update);
        });
    On<UpdateColorRequest>("ucolor", [this](Player& player, Room& room, const UpdateColorRequest& request) {
        if (!Owns(room, player, request.entityid()))
            return;
        room.Entities[request.entityid()].Color = request.color();
        EntityColorUpdate update;
        update.set_entityid(request.entityid());
        update.set_color(request.color());
        Tell(player.Room, "ecou", update);
    });
    On<AudioSourceUpdateRequest>("uaudio", [this](Player& player, Room& room,
                                               const AudioSourceUpdateRequest& request) {
        // The music of a vehicle is its owner's business; bells and horns are for everybody.
        const auto found = room.Entities.find(request.entityid());
        if (found != room.Entities.end() && found->second.Item.value_or(0) / ItemsOfAKind == VehicleKind &&
            found->second.Owner != player.UserId)
            return;
        room.Entities[request.entityid()].Audio = request.audio();
        AudioSourceUpdate update;
        update.set_entityid(request.entityid());
        update.set_audio(request.audio());
        Tell(player.Room, "audiosi", update);
    });
}

// --- The store ---

void GameWorld::HandlePurchases() {
    using namespace Protocol;
    OnRequest<TryToPurchaseRequest, TryToPurchaseResponse>("pi",
        [this](Player& player, const TryToPurchaseRequest& request,
            TryToPurchaseResponse& response) -> std::string {
            const std::optional<Offer> offer = _shop.Find(request.offerid(), request.revision());
            if (!offer)
                return "UNKNOWN_OFFER";
            Profile& profile = _profiles.Of(player.UserId);
            if (std::ranges::any_of(offer->Items, [&](int item) { return profile.Items.contains(item); }))
                return "ALREADY_OWNED";
            if (profile.Gems < offer->Price)
                return "NOT_ENOUGH_MONEY";
            profile.Gems += offer->Gems - offer->Price;
            for (const int item : offer->Items) {
                profile.Items[item] = 1;
                auto& entry = *response.add_items();
                entry.set_key(item);
                entry.set_value(1);
            }
            *response.mutable_wallet() = MoneyOf(profile.Gems, profile.Coins);
            *response.mutable_spent() = MoneyOf(offer->Price, 0);
            *response.mutable_received() = MoneyOf(offer->Gems, 0);
            return "";
        });
}

}
