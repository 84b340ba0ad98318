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
    // A negative window size means raw DEFLATE, without a header and a checksum.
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

std::map<std::string, Point> ReadPositions(std::string_view payload) {
    z_stream stream = {};
    inflateInit2(&stream, -15);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(payload.data()));
    stream.avail_in = static_cast<uInt>(payload.size());
    std::string records;
    int result = Z_OK;
    while (result == Z_OK) {
        std::array<char, 4096> part;
        stream.next_out = reinterpret_cast<Bytef*>(part.data());
        stream.avail_out = part.size();
        result = inflate(&stream, Z_NO_FLUSH);
        records.append(part.data(), part.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END)
        throw std::runtime_error("These are no compressed positions");
    std::map<std::string, Point> places;
    for (std::string_view left = records; !left.empty();) {
        const std::size_t length = static_cast<unsigned char>(left[0]);
        if (left.size() < 1 + length + PoseSize)
            throw std::runtime_error("A position is cut off");
        const auto numberAt = [&](std::size_t index) {
            return std::bit_cast<float>(Wire::ToNumber(left.substr(2 + length + 4 * index)));
        };
        places[std::string(left.substr(1, length))] = {numberAt(0), numberAt(1), numberAt(2)};
        left.remove_prefix(1 + length + PoseSize);
    }
    return places;
}

void RelayPositions(GameServer& server) {
    // Records since the last tick, by room.
    const auto records = std::make_shared<std::map<int, std::string>>();
    server.On("PPU", [records](const ReceivedEvent& event) {
        const std::optional<int> room = event.Sender.Room();
        if (!room || event.Payload.size() != PoseSize)
            return;
        // The id of a player's entity is his user number.
        (*records)[*room] += PositionRecord(std::to_string(event.Sender.Id), event.Payload);
    });
    server.OnTick([&server, records] {
        for (auto& [room, merged] : std::exchange(*records, {}))
            server.SendToRoom(room, Wire::RoomEvent("EPC", CompressPositions(merged)));
    });
}

}
