#include "localserver/Positions.h"

#include <bit>
#include <zlib.h>

namespace LocalServer {

std::string PoseOf(const com::quenlow::zimbary::serialization::protobuf::TransformData& transform) {
    std::string pose(1, '\0');
    for (const float value :
        {transform.pos().x(), transform.pos().y(), transform.pos().z(), transform.rot().y()})
        pose += Wire::Number(std::bit_cast<std::int32_t>(value));
    return pose;
}

std::string PositionRecord(std::string_view entity, std::string_view pose) {
    return static_cast<char>(entity.size()) + std::string(entity).append(pose);
}

std::string CompressPositions(const std::string& records) {
    z_stream stream = {};
    // A negative window means bare DEFLATE, without a header and a checksum.
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, -15, 8, Z_DEFAULT_STRATEGY);
    std::string compressed(deflateBound(&stream, records.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(records.data()));
    stream.avail_in = static_cast<uInt>(records.size());
    stream.next_out = reinterpret_cast<Bytef*>(compressed.data());
    stream.avail_out = static_cast<uInt>(compressed.size());
    deflate(&stream, Z_FINISH);
    compressed.resize(stream.total_out);
    deflateEnd(&stream);
    return compressed;
}

void RelayPositions(GameServer& server) {
    // What has come since the last tick, by room.
    const auto records = std::make_shared<std::map<int, std::string>>();
    server.On("PPU", [records](const ReceivedEvent& event) {
        const std::optional<int> room = event.Sender.Room();
        if (!room || event.Payload.size() != PoseSize)
            return;
        // A player's entity is called by his id.
        (*records)[*room] += PositionRecord(std::to_string(event.Sender.Id), event.Payload);
    });
    server.OnTick([&server, records] {
        for (auto& [room, merged] : std::exchange(*records, {}))
            server.SendToRoom(room, Wire::RoomEvent("EPC", CompressPositions(merged)));
    });
}

}
