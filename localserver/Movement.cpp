#include "localserver/Movement.h"

#include "localserver/Positions.h"

namespace LocalServer {

namespace {

// The id of a vehicle's driver seat is the vehicle's entity id with this suffix.
constexpr std::string_view DriverSeat = "driver";

}

Movement::Movement(Rooms& rooms) {
    rooms.On<std::string_view>("PPU", [](Player& player, Room& room, std::string_view pose) {
        if (pose.size() != PoseSize)
            return;
        player.Pose = pose;
        room.Move(player.Entity, pose);
        for (auto& [id, entity] : room.Entities) {
            const auto driver = room.Slots.find(id + std::string(DriverSeat));
            if (driver != room.Slots.end() && driver->second == player.Entity)
                entity.Pose = pose;
        }
    });
    rooms.On<std::string_view>("EPU", [](Player&, Room& room, std::string_view record) {
        const std::size_t length = record.empty() ? 0 : static_cast<unsigned char>(record[0]);
        if (record.size() != 1 + length + PoseSize)
            return;
        const std::string id(record.substr(1, length));
        // The driver's client may still send the position of a vehicle that has just been destroyed.
        if (room.IsDestroyed(id))
            return;
        const std::string_view pose = record.substr(1 + length);
        room.Entities[id].Pose = pose;
        room.Move(id, pose);
    });
}

}
