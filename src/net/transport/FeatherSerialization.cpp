#include "net/transport/FeatherSerialization.h"

#include "net/transport/Ascii.h"

namespace Gravelwing {

namespace {

constexpr int MaximumBatchDepth = 16;

struct FieldWriter {
    void operator()(OutgoingMessage::Ping) const {}

    void operator()(OutgoingMessage::Pong) const {}

    void operator()(OutgoingMessage::Connect) const {}

    void operator()(OutgoingMessage::Reconnect message) const { WriteAscii(message.playerKey, Writer); }

    void operator()(OutgoingMessage::Event message) const { WriteEvent(message.eventName, message.data); }

    void operator()(OutgoingMessage::JoinRoom message) const { Writer.Write(message.roomId); }

    void operator()(OutgoingMessage::LeaveRoom message) const { Writer.Write(message.roomId); }

    void operator()(OutgoingMessage::RoomEvent message) const { WriteEvent(message.eventName, message.data); }

    void WriteEvent(std::string_view name, Engine::ByteView data) const {
        const std::size_t length = LengthInAscii(name);
        if (length > 255)
            throw Engine::ArgumentOutOfRangeError("eventName");
        Writer.Write(static_cast<std::uint8_t>(length));
        WriteAscii(name, Writer);
        Writer.Write(data);
    }

    BigEndianBinaryWriter& Writer;
};

struct FieldSize {
    std::size_t operator()(OutgoingMessage::Reconnect message) const {
        return LengthInAscii(message.playerKey);
    }

    std::size_t operator()(OutgoingMessage::Event message) const {
        return 1 + LengthInAscii(message.eventName) + message.data.size();
    }

    std::size_t operator()(OutgoingMessage::RoomEvent message) const {
        return 1 + LengthInAscii(message.eventName) + message.data.size();
    }

    std::size_t operator()(OutgoingMessage::JoinRoom) const { return 4; }

    std::size_t operator()(OutgoingMessage::LeaveRoom) const { return 4; }

    template <class Empty>
    std::size_t operator()(Empty) const {
        return 0;
    }
};

template <class Event>
IncomingMessage::Kinds ReadEvent(BigEndianBinaryReader& reader) {
    const Engine::ByteView name = reader.ReadBytes(reader.ReadByte());
    return IncomingMessage::Kinds(std::in_place_type<Event>, name, reader.ReadToEnd());
}

IncomingMessage::JoinedRoom ReadJoinedRoom(BigEndianBinaryReader& reader) {
    if (reader.ReadByte() != 1)
        return {false, 0, RoomJoinFailureReason(reader.ReadByte()), {}};
    IncomingMessage::JoinedRoom joined = {true, reader.ReadInt32(), {}, {}};
    joined.UsersInRoom.resize(reader.Remaining() / 4);
    for (int& user : joined.UsersInRoom)
        user = reader.ReadInt32();
    return joined;
}

IncomingMessage::Kinds Read(Engine::ByteView message, int depth);

IncomingMessage::Batch ReadBatch(BigEndianBinaryReader& reader, int depth) {
    if (depth > MaximumBatchDepth)
        throw Engine::FormatError("Batches lie too deep in one another.");
    IncomingMessage::Batch batch;
    while (reader.Remaining() > 0) {
        const int length = reader.ReadInt32();
        const auto left = static_cast<std::int64_t>(reader.Remaining());
        batch.messages.push_back({Read(reader.ReadBytes(std::min<std::int64_t>(length, left)), depth)});
    }
    return batch;
}

IncomingMessage::Kinds Read(Engine::ByteView message, int depth) {
    // Braced lists are evaluated from left to right, so the fields are read in this order.
    BigEndianBinaryReader reader(message);
    const int type = reader.ReadByte();
    switch (type) {
    case 1:
        return IncomingMessage::Ping();
    case 2:
        return IncomingMessage::Pong();
    case 3:
        return IncomingMessage::Connected{reader.ReadInt32(), ReadAscii(reader.ReadToEnd())};
    case 4:
        return IncomingMessage::ConnectionFailed{ConnectionFailureReason(reader.ReadByte())};
    case 5:
        return ReadEvent<IncomingMessage::Event>(reader);
    case 6:
        return ReadJoinedRoom(reader);
    case 7:
        return IncomingMessage::LeftRoom{reader.ReadInt32()};
    case 8:
        return ReadEvent<IncomingMessage::RoomEvent>(reader);
    case 9:
        return IncomingMessage::OtherUserJoinedRoom{reader.ReadInt32(), reader.ReadInt32()};
    case 10:
        return IncomingMessage::OtherUserLeftRoom{reader.ReadInt32(), reader.ReadInt32()};
    case 11:
        return IncomingMessage::OtherUserConnected{reader.ReadInt32()};
    case 12:
        return IncomingMessage::OtherUserDisconnected{reader.ReadInt32()};
    case 13:
        return ReadBatch(reader, depth + 1);
    default:
        throw Engine::ArgumentError("messageType", "Message is not of recognized type");
    }
}

}

Engine::Bytes FeatherSerialization::Serialize(const OutgoingMessage& message) const {
    BigEndianBinaryWriter writer(CalculateOutputSize(message));
    Serialize(message, writer);
    return writer.Take();
}

void FeatherSerialization::Serialize(const OutgoingMessage& message, BigEndianBinaryWriter& writer) const {
    writer.Write(static_cast<std::uint8_t>(message.Content.index() + 1));
    std::visit(FieldWriter{writer}, message.Content);
}

std::size_t FeatherSerialization::CalculateOutputSize(const OutgoingMessage& message) const {
    return 1 + std::visit(FieldSize(), message.Content);
}

IncomingMessage FeatherSerialization::Deserialize(Engine::ByteView message) const {
    return {Read(message, 0)};
}

}
