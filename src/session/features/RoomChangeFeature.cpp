#include "session/features/RoomChangeFeature.h"

namespace Quenlow::Zimbary::Gameplay::RoomChange {

using namespace Engine;
using Server::Generated::ChangeRoomRequest;
using Server::Generated::ChangeRoomResponse;

RoomChangeFeature::RoomChangeFeature(Ref<Server::IServer> server)
    : Feature(std::move(server)) {}

Task<RoomType> RoomChangeFeature::ChangeRoom(RoomType type) const {
    ChangeRoomRequest request;
    request.set_type(type);
    try {
        const ChangeRoomResponse response =
            co_await _server->SendRequest<ChangeRoomResponse>(Server::EventKeys::ChangeRoom, request);
        co_return response.type();
    } catch (const Server::ResponseException<ChangeRoomResponse>&) {
        throw Exceptions::RoomChangeException();
    }
}

}
