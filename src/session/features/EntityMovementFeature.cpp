#include "session/features/EntityMovementFeature.h"

#include "foundation/values/NonAllocatingBigEndianConverter.h"
#include "session/features/PoseRecord.h"

#include <zlib.h>

namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour {

using namespace Engine;
using DataStructures::RemoteEntityState;
using Entities::EntityId;
using Entities::Components::TransformComponent;
using Converter = Utils::NonAllocatingBigEndianConverter;

namespace {

// The longest id that receivers can read, in bytes.
constexpr std::size_t LongestId = 128;
// In bytes. A shorter rest at the end of a batch is ignored.
constexpr std::size_t SmallestRest = 3;
// In bytes, decompressed. Larger batches are refused.
constexpr std::size_t LargestBatch = 4 << 20;

std::uint8_t TakeByte(ByteView& stream) {
    const std::uint8_t byte = stream.front();
    stream = stream.subspan(1);
    return byte;
}

RemoteEntityState ReadEntityState(ByteView& stream) {
    const std::size_t length = TakeByte(stream);
    if (length > LongestId || length >= stream.size())
        throw InvalidOperationError("Unable to decode entity state");
    RemoteEntityState state;
    state.Id = EntityId(std::string(stream.begin(), stream.begin() + static_cast<std::ptrdiff_t>(length)));
    stream = stream.subspan(length);
    state.Sequence = TakeByte(stream);
    state.Position.x = Converter::ReadFloat(stream);
    state.Position.y = Converter::ReadFloat(stream);
    state.Position.z = Converter::ReadFloat(stream);
    state.Rotation = Converter::ReadFloat(stream);
    return state;
}

Bytes Inflate(const Bytes& data) {
    z_stream stream = {};
    // Negative window bits stand for raw data without a header.
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK)
        throw InvalidOperationError("Unable to begin decompressing");
    stream.next_in = const_cast<Bytef*>(data.data());
    stream.avail_in = static_cast<uInt>(data.size());
    Bytes inflated(std::max<std::size_t>(4 * data.size(), 1024));
    int result = Z_OK;
    while (result == Z_OK) {
        if (stream.total_out == inflated.size())
            inflated.resize(2 * inflated.size());
        stream.next_out = inflated.data() + stream.total_out;
        stream.avail_out = static_cast<uInt>(inflated.size() - stream.total_out);
        result = inflate(&stream, Z_NO_FLUSH);
        if (stream.total_out > LargestBatch)
            break;
    }
    inflated.resize(stream.total_out);
    inflateEnd(&stream);
    if (inflated.size() > LargestBatch)
        throw FormatError("A batch of positions is too large");
    if (result != Z_STREAM_END)
        throw FormatError("A batch of positions can't be decompressed");
    return inflated;
}

}

EntityMovementFeature::EntityMovementFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    const auto decode = [this](Moment moment) {
        return IServer::MessageCallback(
            this, [this, moment](const Bytes& data) { DecodeCompressedStateBuffer(data, moment); });
    };
    _server->OnRoomMessage(EventKeys::EntityPositions, decode(Moment::Update));
    _server->OnRoomMessage(EventKeys::InitialPlayerPositions, decode(Moment::Initial));
    _server->OnRoomMessage(EventKeys::InitialEntityPositions, decode(Moment::Initial));
}

void EntityMovementFeature::SendLocalPlayerState(const TransformComponent& state) const {
    std::array<std::uint8_t, PoseRecord::PoseSize> record;
    PoseRecord::Write(state, record);
    _server->SendRoomMessage(EventKeys::PlayerPosition, record, Delivery::Unreliable);
}

void EntityMovementFeature::SendEntityState(const EntityId& entityId, const TransformComponent& state) const {
    if (const auto record = PoseRecord::Of(entityId, state, LongestId))
        _server->SendRoomMessage(EventKeys::EntityPosition, *record, Delivery::Unreliable);
}

void EntityMovementFeature::DecodeCompressedStateBuffer(const Bytes& data, Moment moment) const {
    if (_entitySystem->IsBetweenRooms())
        return;
    const Bytes batch = Inflate(data);
    for (ByteView stream = batch; stream.size() >= SmallestRest;)
        Dispatch<Entities::Messages::TransformMessage>(moment == Moment::Initial, ReadEntityState(stream));
}

}
