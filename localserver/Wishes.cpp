#include "localserver/Wishes.h"

#include "protocol/entity.pb.h"

namespace LocalServer {

using namespace Protocol;

Wishes::Wishes(Rooms& rooms) {
    rooms.OnEntered([this](Player& player, Room& room) {
        InitialWishState wishes;
        for (const auto& [entity, item] : _wishes[room.Id]) {
            EntityWishUpdated& wish = *wishes.add_entities();
            wish.set_entityid(entity);
            wish.set_wisheditemid(item);
        }
        player.Send("ewi", wishes);
    });
    rooms.OnLeft([this](Player& player, Room& room) { _wishes[room.Id].erase(player.Entity); });
    rooms.On<EntityWishUpdated>("ewu", [this](Player&, Room& room, const EntityWishUpdated& request) {
        std::map<std::string, int>& wishes = _wishes[room.Id];
        const bool isWish = request.wisheditemid() > 0;
        // Every client ends a wish that has been fulfilled; only the first request changes anything.
        if (!isWish && wishes.erase(request.entityid()) == 0)
            return;
        if (isWish)
            wishes[request.entityid()] = request.wisheditemid();
        room.Send("ewu", request);
    });
}

}
