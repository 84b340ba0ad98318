#include "localserver/Positions.h"

#include <zlib.h>

namespace LocalServer {

namespace {

constexpr std::size_t RecordSize = 17;

std::string Compress(std::string& records) {
    z_stream stream = {};
    // A negative window means bare DEFLATE, without a header and a checksum.
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, -15, 8, Z_DEFAULT_STRATEGY);
    std::string compressed(deflateBound(&stream, records.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(records.data());
    stream.avail_in = static_cast<uInt>(records.size());
    stream.next_out = reinterpret_cast<Bytef*>(compressed.data());
    stream.avail_out = static_cast<uInt>(compressed.size());
    deflate(&stream, Z_FINISH);
    compressed.resize(stream.total_out);
    deflateEnd(&stream);
    return compressed;
}

}

void RelayPositions(GameServer& server) {
    // What has come since the last tick, by room.
    const auto records = std::make_shared<std::map<int, std::string>>();
    server.On("PPU", [records](const ReceivedEvent& event) {
        const std::optional<int> room = event.Sender.Room();
        if (!room || event.Payload.size() != RecordSize)
            return;
        // A player's entity is called by his id.
        const std::string entity = std::to_string(event.Sender.Id);
        ((*records)[*room] += static_cast<char>(entity.size())).append(entity).append(event.Payload);
    });
    server.OnTick([&server, records] {
        for (auto& [room, merged] : std::exchange(*records, {}))
            server.SendToRoom(room, Wire::RoomEvent("EPC", Compress(merged)));
    });
}

}
