#include "localserver/GameWorld.h"

#include "localserver/Avatars.h"
#include "localserver/Chat.h"
#include "localserver/Enemies.h"
#include "localserver/Friends.h"
#include "localserver/Jobs.h"
#include "localserver/Logins.h"
#include "localserver/Movement.h"
#include "localserver/PrivateServers.h"
#include "localserver/Property.h"
#include "localserver/Purchases.h"
#include "localserver/Slots.h"
#include "localserver/Things.h"
#include "localserver/Wishes.h"

namespace LocalServer {

// The parts, in the order in which they send a player the state of the room that he has entered. A part can
// use those above it.
struct GameWorld::Parts {
    LocalServer::Rooms& Rooms;
    const LocalServer::Shop& Shop;

    LocalServer::PrivateServers PrivateServers{Rooms};
    LocalServer::Logins Logins{Rooms, PrivateServers};
    LocalServer::Things Things{Rooms};
    LocalServer::Property Property{Rooms, PrivateServers};
    LocalServer::Slots Slots{Rooms};
    LocalServer::Movement Movement{Rooms};
    LocalServer::Avatars Avatars{Rooms};
    LocalServer::Enemies Enemies{Rooms, PrivateServers};
    LocalServer::Friends Friends{Rooms, PrivateServers};
    LocalServer::Chat Chat{Rooms};
    LocalServer::Jobs Jobs{Rooms};
    LocalServer::Wishes Wishes{Rooms};
    LocalServer::Purchases Purchases{Rooms, Shop};
};

GameWorld::GameWorld(GameServer& server, std::filesystem::path profilesFile, Shop::Clock playersClock)
    : _rooms(server, std::move(profilesFile))
    , _shop(std::move(playersClock))
    , _parts(new Parts{_rooms, _shop}) {
    // This is the last that happens when a player enters: by then he knows who and what is there.
    _rooms.OnEntered([this](Player& player, Room& room) { _parts->Property.RebuildHouse(player, room); });
}

GameWorld::~GameWorld() {
    _rooms.Server().Stop();
}

void GameWorld::SetIdentification(std::function<std::string(const std::string&)> identify) {
    _parts->Logins.SetIdentification(std::move(identify));
}

void GameWorld::SetNicknameCheck(std::function<std::string(const std::string&)> check) {
    _parts->Avatars.SetNicknameCheck(std::move(check));
}

bool GameWorld::HasEntity(const std::string& entity) {
    return _rooms.Server().Locked([&] { return _rooms.At(MainRoom).Entities.contains(entity); });
}

std::string GameWorld::EntityOf(const std::string& userId) const {
    return _rooms.Server().Locked([&] { return _rooms.EntityOf(userId); });
}

PrivateServers& GameWorld::PrivateServers() const {
    return _parts->PrivateServers;
}

int GameWorld::RoomForSimulatedPlayers() const {
    const int night =
        _parts->PrivateServers.MainRoomOf(std::string(LocalServer::PrivateServers::ApocalypticWorld));
    return _parts->Jobs.IsWorkDoneOn(night) ? night : MainRoom;
}

void GameWorld::SetDestination(const std::string& userId, int room) {
    _rooms.Server().Locked([&] { _rooms.SetDestination(userId, room); });
}

}
