#include "net/transport/FeatherSerialization.h"
#include "engine/core/Error.h"
#include "engine/values/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using namespace Gravelwing;
using namespace std::string_literals;
using Engine::BytesOf;
using Engine::TextOf;
using testing::ElementsAre;

const FeatherSerialization serialization;

IncomingMessage Deserialize(const std::string& body) {
    return serialization.Deserialize(BytesOf(body));
}

TEST(FeatherSerialization, WritesWhatTheServerExpects) {
    const std::string data = "\x00\xFF"s;
    const std::string longName(255, 'x');

    const struct {
        OutgoingMessage Message;
        std::string Body;
    } cases[] = {
        {OutgoingMessage::Ping(), "\x01"},
        {OutgoingMessage::Pong(), "\x02"},
        {OutgoingMessage::Connect(), "\x03"},
        {OutgoingMessage::Reconnect{"k3y"}, "\x04k3y"},
        {OutgoingMessage::Event{"l", BytesOf(data)}, "\x05\x01l\x00\xFF"s},
        {OutgoingMessage::JoinRoom{300}, "\x06\x00\x00\x01\x2C"s},
        {OutgoingMessage::LeaveRoom{-2}, "\x07\xFF\xFF\xFF\xFE"},
        {OutgoingMessage::RoomEvent{"EPU", {}}, "\x08\x03"s + "EPU"},
        {OutgoingMessage::RoomEvent{longName, {}}, "\x08\xFF" + longName},
        // What is not ASCII becomes a question mark, one for each character.
        {OutgoingMessage::Event{"caf\u00E9\u20AC", {}}, "\x05\x05"s + "caf??"},
    };

    for (const auto& [message, body] : cases) {
        EXPECT_EQ(TextOf(serialization.Serialize(message)), body);
        EXPECT_EQ(serialization.CalculateOutputSize(message), body.size());
    }
    EXPECT_THROW(
        serialization.Serialize(OutgoingMessage::Event{longName + "x", {}}), Engine::ArgumentOutOfRangeError);
}

TEST(FeatherSerialization, ReadsWhatTheServerSends) {
    EXPECT_TRUE(Deserialize("\x01").As<IncomingMessage::Ping>());
    EXPECT_TRUE(Deserialize("\x02").As<IncomingMessage::Pong>());

    const IncomingMessage connected = Deserialize("\x03\x00\x00\x01\x2Ck\xE9y"s);
    EXPECT_EQ(connected.As<IncomingMessage::Connected>()->playerId, 300);
    EXPECT_EQ(connected.As<IncomingMessage::Connected>()->playerKey, "k?y");
    EXPECT_EQ(Deserialize("\x03\x00\x00\x00\x01"s).As<IncomingMessage::Connected>()->playerKey, "");
    EXPECT_EQ(Deserialize("\x04\x03").As<IncomingMessage::ConnectionFailed>()->failureReason,
        ConnectionFailureReason::AuthenticationFailedTimeout);

    const std::string body = "\x05\x02pp\x00\x07"s;
    const IncomingMessage event = Deserialize(body);
    EXPECT_EQ(event.As<IncomingMessage::Event>()->eventName, "pp");
    EXPECT_THAT(event.As<IncomingMessage::Event>()->data, ElementsAre(0, 7));
    EXPECT_TRUE(Deserialize("\x08\x02pp").As<IncomingMessage::RoomEvent>()->data.empty());

    EXPECT_EQ(Deserialize("\x07\x00\x00\x00\x09"s).As<IncomingMessage::LeftRoom>()->roomId, 9);
    const IncomingMessage joined = Deserialize("\x09\x00\x00\x00\x09\x00\x00\x00\x04"s);
    EXPECT_EQ(joined.As<IncomingMessage::OtherUserJoinedRoom>()->userId, 4);
    const IncomingMessage left = Deserialize("\x0A\x00\x00\x00\x09\x00\x00\x00\x04"s);
    EXPECT_EQ(left.As<IncomingMessage::OtherUserLeftRoom>()->roomId, 9);
    EXPECT_EQ(left.As<IncomingMessage::OtherUserLeftRoom>()->userId, 4);
    EXPECT_EQ(Deserialize("\x0B\x00\x00\x00\x04"s).As<IncomingMessage::OtherUserConnected>()->userId, 4);
    EXPECT_EQ(Deserialize("\x0C\x00\x00\x00\x04"s).As<IncomingMessage::OtherUserDisconnected>()->userId, 4);
}

TEST(FeatherSerialization, ReadsTheResultOfJoiningARoom) {
    // Only one whole id lies in the six bytes after the room's id.
    const IncomingMessage success = Deserialize("\x06\x01\x00\x00\x00\x07\x00\x00\x00\x05\x00\x00"s);
    EXPECT_TRUE(success.As<IncomingMessage::JoinedRoom>()->Success);
    EXPECT_EQ(success.As<IncomingMessage::JoinedRoom>()->RoomId, 7);
    EXPECT_THAT(success.As<IncomingMessage::JoinedRoom>()->UsersInRoom, ElementsAre(5));
    EXPECT_TRUE(
        Deserialize("\x06\x01\x00\x00\x00\x07"s).As<IncomingMessage::JoinedRoom>()->UsersInRoom.empty());

    // Only 1 is success.
    const IncomingMessage failure = Deserialize("\x06\x02\x01");
    EXPECT_FALSE(failure.As<IncomingMessage::JoinedRoom>()->Success);
    EXPECT_EQ(failure.As<IncomingMessage::JoinedRoom>()->RoomId, 0);
    EXPECT_EQ(failure.As<IncomingMessage::JoinedRoom>()->FailureReason, RoomJoinFailureReason::RoomIsFull);
}

std::string InBatches(int depth) {
    std::string body = "\x01";
    for (int i = 0; i < depth; ++i)
        body = "\x0D\x00\x00\x00"s + static_cast<char>(body.size()) + body;
    return body;
}

TEST(FeatherSerialization, ReadsBatches) {
    EXPECT_TRUE(Deserialize("\x0D").As<IncomingMessage::Batch>()->messages.empty());

    const IncomingMessage batch =
        Deserialize("\x0D\x00\x00\x00\x02\x04\x02\x00\x00\x00\x06\x0D\x00\x00\x00\x01\x02"s);
    const auto& messages = batch.As<IncomingMessage::Batch>()->messages;
    ASSERT_EQ(messages.size(), 2u);
    EXPECT_TRUE(messages[0].As<IncomingMessage::ConnectionFailed>());
    EXPECT_TRUE(messages[1].As<IncomingMessage::Batch>()->messages.at(0).As<IncomingMessage::Pong>());

    // The last record may claim more than there is.
    const IncomingMessage cut = Deserialize("\x0D\x00\x00\x00\x09\x08\x01m!"s);
    EXPECT_EQ(
        cut.As<IncomingMessage::Batch>()->messages.at(0).As<IncomingMessage::RoomEvent>()->data.size(), 1u);

    EXPECT_TRUE(Deserialize(InBatches(16)).As<IncomingMessage::Batch>());
    EXPECT_THROW(Deserialize(InBatches(17)), Engine::FormatError);
}

TEST(FeatherSerialization, RefusesWhatIsNoMessage) {
    const std::string bodies[] = {
        "",
        "\x00"s,
        "\x0E",
        "\x03\x00\x00"s,                                 // half a number
        "\x05\x04pp",                                    // a name longer than the body
        "\x06\x01\x00"s,                                 // half a room
        "\x0D\x00\x00"s,                                 // half a length
        "\x0D\x00\x00\x00\x00"s,                         // a record without a type
        "\x0D\x00\x00\x00\x01\x01\x00\x00\x00\x01\x0E"s, // one good record does not save a bad one
        "\x0D\xFF\xFF\xFF\xFF\x01",                      // a negative length
        "\x0D\x80\x00\x00\x00\x01"s,
    };
    for (const std::string& body : bodies)
        EXPECT_THROW(Deserialize(body), Engine::Error) << Engine::Join(",", BytesOf(body));
}

TEST(BigEndian, DistinguishesTheEndFromAnIncompleteNumber) {
    const Engine::Bytes bytes = {0, 0, 1, 44, 255, 255, 255, 254};
    EXPECT_EQ(BigEndianBitConverter::ToInt32(bytes, 0), 300);
    EXPECT_EQ(BigEndianBitConverter::ToInt32(bytes, 4), -2);
    EXPECT_THROW(BigEndianBitConverter::ToInt32(bytes, 8), Engine::ArgumentOutOfRangeError);
    try {
        BigEndianBitConverter::ToInt32(bytes, 5);
        FAIL();
    } catch (const Engine::ArgumentOutOfRangeError&) {
        FAIL();
    } catch (const Engine::ArgumentError&) {
    }

    BigEndianBinaryReader reader(bytes);
    EXPECT_EQ(reader.ReadUInt16(), 0);
    EXPECT_EQ(reader.ReadInt16(), 300);
    EXPECT_EQ(reader.ReadUInt32(), 4294967294u);
    EXPECT_EQ(BigEndianBinaryReader(bytes).ReadInt64(), 0x0000012CFFFFFFFE);
    EXPECT_FALSE(BigEndianBinaryReader({bytes.data(), 1}).HasNext());
    EXPECT_TRUE(BigEndianBinaryReader({bytes.data(), 2}).HasNext());
}

}
