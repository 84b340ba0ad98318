/*
 * Pins down the wire format of the protocol's messages. The tests check the header field of
 * request and reply pairs, compare messages with exact bytes in both directions, and make sure
 * that map order and unknown data survive. Bytes are written as hex text, which ToHex and FromHex
 * convert.
 */
#include "protocol/activity.pb.h"
#include "protocol/chat.pb.h"
#include "protocol/enemy.pb.h"
#include "protocol/enemyShooter.pb.h"
#include "protocol/friends.pb.h"
#include "protocol/login.pb.h"
#include "protocol/MapField.h"
#include "protocol/onboarding.pb.h"
#include "protocol/privateServer.pb.h"
#include "protocol/Protocol.h"
#include "protocol/purchase.pb.h"
#include "protocol/room.pb.h"
#include "protocol/teleport.pb.h"

#include <fmt/format.h>
#include <google/protobuf/text_format.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

namespace {

using namespace Quenlow::Zimbary::Gameplay::Server::Generated;
using google::protobuf::Message;

std::string ToHex(const std::string& bytes) {
    std::string hex;
    // The cast keeps bytes from 80 up from being formatted as negative numbers where char is
    // signed.
    for (const char byte : bytes)
        hex += fmt::format("{}{:02X}", hex.empty() ? "" : " ", static_cast<unsigned char>(byte));
    return hex;
}

std::string FromHex(const std::string& hex) {
    std::string bytes;
    // Takes two digits and skips one space, so the text must have exactly one space between bytes.
    // "0A 02" is read at 0 and 3.
    for (std::size_t i = 0; i < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(hex.substr(i, 2), nullptr, 16));
    return bytes;
}

// Checks that the type's header is field 1 and of the given header type. The ASSERT returns early
// if the field is missing, before it is dereferenced. Descriptors are unique, so comparing their
// addresses is enough.
template <class Header>
void ExpectHeader(const google::protobuf::Descriptor* type) {
    const auto* field = type->FindFieldByName("header");
    ASSERT_TRUE(field) << type->name();
    EXPECT_EQ(field->number(), 1) << type->name();
    EXPECT_EQ(field->message_type(), Header::descriptor()) << type->name();
}

template <class Request, class Response>
void ExpectHeaders() {
    ExpectHeader<RequestHeader>(Request::descriptor());
    ExpectHeader<ResponseHeader>(Response::descriptor());
}

// Requests and replies are matched by their header's id. The header is looked up by the field's name.
TEST(Messages, RequestsAndRepliesHaveTheirHeader) {
    // The pairs are listed by hand because names don't always match, as with FriendRequest and
    // SingleFriendResponse. A new pair has to be added here.
    ExpectHeaders<LoginRequest, LoginResponse>();
    ExpectHeaders<ChangeRoomRequest, ChangeRoomResponse>();
    ExpectHeaders<TeleportRequest, TeleportResponse>();
    ExpectHeaders<CheckNicknameRequest, CheckNicknameResponse>();
    ExpectHeaders<CompleteOnboardingRequest, CompleteOnboardingResponse>();
    ExpectHeaders<UpdateRoleNicknameRequest, UpdateRoleNicknameResponse>();
    ExpectHeaders<GetFriendsRequest, GetFriendsResponse>();
    ExpectHeaders<GetUserIdRequest, GetUserIdResponse>();
    ExpectHeaders<FriendRequest, SingleFriendResponse>();
    ExpectHeaders<TryToPurchaseRequest, TryToPurchaseResponse>();
    ExpectHeaders<ActivityDescriptionRequest, ActivityDescriptionResponse>();
    ExpectHeaders<StartActivityRequest, StartActivityResponse>();
    ExpectHeaders<EndActivityRequest, EndActivityResponse>();
    ExpectHeaders<ActivatePrivateServerRequest, ActivatePrivateServerResponse>();
    ExpectHeaders<GetPrivateServerDetailsRequest, GetPrivateServerDetailsResponse>();
    ExpectHeaders<KickUserRequest, KickUserResponse>();
    ExpectHeaders<GetOwnPrivateServerSettingsRequest, GetOwnPrivateServerSettingsResponse>();
    ExpectHeaders<PrivateServerSettingsUpdateRequest, PrivateServerSettingsUpdateResponse>();
    ExpectHeaders<GetShooterTimestampRequest, GetShooterTimestampResponse>();
    ExpectHeaders<PlayerGameEndRequest, PlayerGameEndResponse>();
    ExpectHeaders<IsRunningEnemyShooterRequest, IsRunningEnemyShooterResponse>();
}

// The exact bytes that the game server sends and expects.
TEST(Messages, MessagesHaveTheExpectedBytes) {
    // A key byte is the field number times 8 plus the wire type: 0A is field 1 with a length, 12
    // is field 2 with a length. An empty header is still written, as 0A 00, but a zero such as
    // BARTENDER is left out. Varints carry 7 bits a byte, lowest first: AC 02 is 44 + 2 * 128 =
    // 300. A negative int32 is extended to 64 bits, so -1 takes ten bytes. Floats and doubles are
    // little-endian: 15 starts a float in field 2, 19 a double in field 3.
    const struct {
        const Message& Type;
        const char* Text;
        const char* Hex;
    } cases[] = {
        {GetPrivateServerDetailsRequest::default_instance(), "header {}", "0A 00"},
        {KickUserRequest::default_instance(), "header { id: 5 } userIdToKick: 'ab'",
            "0A 02 08 05 12 02 61 62"},
        {ActivatePrivateServerResponse::default_instance(), "error: NAME_TOO_SHORT", "18 02"},
        {GetOwnPrivateServerSettingsResponse::default_instance(),
            "settings {} status: PRIVATE_SERVER_SETTINGS_ERROR", "12 00 18 01"},
        {PrivateServerSettingsUpdateResponse::default_instance(), "status: PRIVATE_SERVER_SETTINGS_ERROR",
            "10 01"},
        {TryToPurchaseRequest::default_instance(), "header { id: 1 } offerId: 'a'", "0A 02 08 01 12 01 61"},
        {StartActivityRequest::default_instance(), "header { id: 1 } activityId: BARTENDER", "0A 02 08 01"},
        {SendChatMessage::default_instance(), "channel: ROOM message: 'hi'", "08 01 12 02 68 69"},
        {EnemyStatusUpdate::default_instance(), "entityId: 'e' mode: AGGRAVATED health: 100",
            "0A 01 65 10 01 19 00 00 00 00 00 00 59 40"},
        {EnemyStatusState::default_instance(), "entities {}", "0A 00"},
        {EnemyAggroStart::default_instance(), "enemyId: 'abc'", "12 03 61 62 63"},
        {PlayerHitEnemyMessage::default_instance(), "enemyId: 'abc' damage: 10",
            "0A 03 61 62 63 15 00 00 20 41"},
        {PlayerHealthUpdate::default_instance(), "entityId: 'p' health: 100",
            "0A 01 70 11 00 00 00 00 00 00 59 40"},
        {FireMessage::default_instance(), "destination { x: 1 z: 2 }", "0A 0A 0D 00 00 80 3F 1D 00 00 00 40"},
        {AvatarScoreInfo::default_instance(), "equippedItems: [1, 2, 300]", "22 04 01 02 AC 02"},
        {PlayerGameEndResponse::default_instance(), "receivedRewards { key: 5 value: 2 }",
            "22 04 08 05 10 02"},
        {UpdateRoomHighScore::default_instance(), "score: -1", "10 FF FF FF FF FF FF FF FF FF 01"},
    };

    for (const auto& [type, text, hex] : cases) {
        // The type is known just by its default instance, from which New makes an empty message of
        // the same type.
        const std::unique_ptr<Message> message(type.New());
        ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(text, message.get())) << type.GetTypeName();
        EXPECT_EQ(ToHex(message->SerializeAsString()), hex) << type.GetTypeName();

        // The other direction: the expected bytes must read back as the same message, so a mistake
        // common to writing and reading would still show.
        const std::unique_ptr<Message> read(type.New());
        ASSERT_TRUE(read->ParseFromString(FromHex(hex))) << type.GetTypeName();
        EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(*read, *message))
            << type.GetTypeName();
    }
}

TEST(Messages, MapsKeepTheOrderOfTheWire) {
    using Quenlow::Zimbary::Gameplay::Server::ToOrderedMap;

    Inventory inventory;
    // The entries are 9 to 1, 2 to 5, 7 without a value, and 9 to 3. The second 9 replaces the
    // value but keeps the first one's place, and the missing value reads as 0.
    ASSERT_TRUE(inventory.ParseFromString(
        FromHex("12 04 08 09 10 01 12 04 08 02 10 05 12 02 08 07 12 04 08 09 10 03")));
    EXPECT_EQ(
        ToOrderedMap(inventory.itemidtoquantity()), (Engine::OrderedMap<int, int>{{9, 3}, {2, 5}, {7, 0}}));

    ActivityStatuses activities;
    // "b" comes first and has no value, "a" has an explicit 0. Both read as BARTENDER, and the
    // keys aren't sorted.
    ASSERT_TRUE(activities.ParseFromString(FromHex("0A 03 0A 01 62 0A 05 0A 01 61 10 00")));
    EXPECT_EQ(ToOrderedMap(activities.statuses()),
        (Engine::OrderedMap<std::string, TimedActivityId>{{"b", BARTENDER}, {"a", BARTENDER}}));
}

// A newer server may send fields and values that this client doesn't know.
TEST(Messages, UnknownFieldsAndValuesAreKept) {
    // 10 07 is the score. The key 9A 06 is 26 + 6 * 128 = 794, which is field 99 with a length,
    // and it holds the single byte 78.
    const std::string unknownField = FromHex("10 07 9A 06 01 78");
    UpdateRoomHighScore score;
    ASSERT_TRUE(score.ParseFromString(unknownField));
    EXPECT_EQ(score.score(), 7);
    EXPECT_EQ(score.SerializeAsString(), unknownField);

    // Field 2 is an enum here, and its number 7 has no name. It must be kept as a number, not
    // reset to 0.
    const std::string unknownNumber = FromHex("10 07");
    EnemyStatusUpdate status;
    ASSERT_TRUE(status.ParseFromString(unknownNumber));
    EXPECT_EQ(static_cast<int>(status.mode()), 7);
    EXPECT_EQ(status.SerializeAsString(), unknownNumber);

    // Field 2 is the damage, a float, whose key would be 15. The key 10 announces a varint
    // instead, so the field counts as unknown: the damage stays 0 and the bytes are written back
    // unchanged.
    const std::string otherWireType = FromHex("10 05");
    PlayerHitEnemyMessage hit;
    ASSERT_TRUE(hit.ParseFromString(otherWireType));
    EXPECT_EQ(hit.damage(), 0);
    EXPECT_EQ(hit.SerializeAsString(), otherWireType);
}

}
