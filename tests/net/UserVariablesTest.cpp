/*
 * Checks how user variables are turned into bytes, and how a client publishes, receives, hands
 * over and forgets them. The serializer tests compare both directions with literal bytes. The
 * other tests run a client against the local server: what the server gets is written to Received,
 * the client's own signals to Reports, and changes of the number n in the room to Changes.
 * SendFromServer needs the player's id, so Connect has to come first.
 */
#include "engine/values/Text.h"
#include "net/NetTest.h"
#include "net/variables/GlobalUserVariablesFeature.h"
#include "net/variables/LocalUserVariablesFeature.h"

namespace {

using namespace Gravelwing;
using namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures;
using namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures::Model;
using namespace std::string_literals;
namespace Wire = LocalServer::Wire;
using Engine::Bytes;
using Engine::BytesOf;
using Engine::LogLevel;
using Engine::Ref;
using Engine::TextOf;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Room = 7;

class UserVariableSerializerTest : public NetTest {
protected:
    // Checks both directions: the content must give exactly these bytes, and the bytes a variable
    // of the same type and content. For another type the cast gives null, and the assertion
    // returns before the value is read.
    template <class T>
    void ExpectBytes(const T& content, const std::string& bytes) {
        EXPECT_EQ(TextOf(Serializer.Serialize(VariableOf<T>(content))), bytes);
        const UserVariableValue read = Serializer.Deserialize(BytesOf(bytes));
        const auto* typed = dynamic_cast<const VariableOf<T>*>(read.get());
        ASSERT_TRUE(typed);
        EXPECT_EQ(typed->Value, content);
    }

    const DefaultUserVariableSerializer Serializer;
};

TEST_F(UserVariableSerializerTest, EachTypeHasItsBytes) {
    // The first byte tells the type, and the content follows without a length. Text is written as
    // UTF-8, so the accented letter takes two bytes.
    ExpectBytes("h\u00E9"s, "\x01h\xC3\xA9");
    // 300 is 0x012C, written in four bytes with the highest first. The suffix s keeps the zero
    // bytes, at which a plain literal would end.
    ExpectBytes(300, "\x02\x00\x00\x01\x2C"s);
    ExpectBytes(std::uint8_t(7), "\x03\x07");
    ExpectBytes(true, "\x04\x01");
    ExpectBytes(false, "\x04\x00"s);
    ExpectBytes(Bytes{0, 255}, "\x05\x00\xFF"s);
    ExpectBytes(std::vector{1, -1}, "\x06\x00\x00\x00\x01\xFF\xFF\xFF\xFF"s);
    // The literal is in two parts because \x07a would be read as one character. An empty text in
    // the middle shows as two bars in a row.
    ExpectBytes(std::vector{"a"s, ""s, "\u00E9"s}, "\x07"s + "a||\xC3\xA9");
    // A list of one empty text is the type byte alone, so these bytes are read as one empty text
    // and not as an empty list.
    ExpectBytes(std::vector{""s}, "\x07");

    const UserVariableValue two = Serializer.Deserialize(BytesOf("\x04\x02"));
    EXPECT_FALSE(dynamic_cast<const BoolVariable&>(*two).Value) << "only 1 is true";
}

TEST_F(UserVariableSerializerTest, IncompleteValuesAreRefused) {
    // In turn: no type, two of a number's four bytes, a byte and a truth value without content,
    // and a list with one byte left over after its first number.
    for (const std::string& bytes : {""s, "\x02\x00\x00"s, "\x03"s, "\x04"s, "\x06\x00\x00\x00\x01\x02"s})
        EXPECT_THROW(Serializer.Deserialize(BytesOf(bytes)), Engine::Error)
            << Engine::Join(",", BytesOf(bytes));
}

struct Mood final : IUserVariableData {
    explicit Mood(std::uint8_t value)
        : Value(value) {}

    std::uint8_t Value;
};

// Writes the bare value. The default serializer puts a 0 in front and takes it off again before it
// passes the data on, so data[0] is the mood itself.
struct MoodSerializer final : IUserVariableSerializer {
    Bytes Serialize(const IUserVariableData& variable) const override {
        return {dynamic_cast<const Mood&>(variable).Value};
    }

    UserVariableValue Deserialize(Engine::ByteView data) const override {
        return std::make_shared<Mood>(data[0]);
    }
};

TEST_F(UserVariableSerializerTest, OtherTypesNeedAnExtraSerializer) {
    // A type that nobody can write gives empty bytes and a logged error, and an unknown first byte
    // gives null. Neither throws, unlike the incomplete values above.
    EXPECT_THAT(Serializer.Serialize(Mood(5)), IsEmpty());
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Could not serialize variable of type Mood"));
    EXPECT_FALSE(Serializer.Deserialize(Bytes{0, 5}));
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Could not deserialize array [0,5]"));

    const DefaultUserVariableSerializer withExtra(std::make_shared<MoodSerializer>());
    EXPECT_THAT(withExtra.Serialize(Mood(5)), ElementsAre(0, 5));
    EXPECT_EQ(dynamic_cast<const Mood&>(*withExtra.Deserialize(Bytes{0, 5})).Value, 5);
}

class UserVariablesTest : public NetTest {
protected:
    // The client and both features are already built here, since members are initialized before
    // the body runs. The handlers are thus in place before any test connects.
    UserVariablesTest() {
        for (const char* key : {"gwulv", "gwugv"}) {
            Server.On(key, [this](const LocalServer::ReceivedEvent& event) {
                Received.Write(Engine::Format("{0} {1}", event.IsRoomEvent ? "room" : "user", event.Payload));
            });
        }
        Client->OnRoomJoined([this](const RoomJoinedResponse&) { Reports.Write("joined"); });
        // When this event arrives, everything that was sent before it has been handled.
        Client->OnEvent("mark", [this](const Event&) { Reports.Write("mark"); });
        // The returned subscription is dropped, which does not end it: this handler stays for the
        // whole test.
        RoomVariables->OnVariableChange<IntVariable>("n", {[this](int user, const IntVariable& value) {
            Changes.Write(Engine::Format("{0}: {1}", user, value.Value));
        }});
    }

    // The server puts the user into the room as soon as it has accepted him, so the first report
    // is "joined", and room variables can be used when this returns. The handler must be set
    // before the client connects.
    void Connect() {
        Server.SetConnectHandler([this](LocalServer::User& user) {
            user.Send(Wire::Connected(user.Id, user.Key));
            Server.Join(user, Room);
        });
        Client->Connect();
        Await(Reports, 1);
    }

    void SendFromServer(const std::vector<std::string>& bodies) {
        // Counted before anything is sent, so that the wait below is for the new mark and not for
        // an earlier one.
        const std::size_t reports = Reports.Entries().size();
        LocalServer::User& user = Server.UserOf(Client->PlayerId().value());
        for (const std::string& body : bodies)
            user.Send(body);
        user.Send(Wire::Event("mark", ""));
        Await(Reports, reports + 1);
    }

    // A number variable as it is sent after the user's id.
    static std::string Number(const std::string& name, int value) {
        // The name has its length in front. The value has none: it is the type byte 2 and the four
        // bytes of the number, up to the end of the message.
        return Wire::Frame(name) + "\x02" + Wire::Number(value);
    }

    static std::string Update(int user, const std::string& name, int value) {
        return Wire::RoomEvent("gwulv", Wire::Number(user) + Number(name, value));
    }

    // Members are destroyed in reverse order, so this journal outlasts the references below. The
    // client has to come before the features, which are installed on it.
    Journal Changes;
    Ref<GravelwingClient> Client = Engine::Make<GravelwingClient>("127.0.0.1", Server.TcpPort());
    Ref<LocalUserVariablesFeature> RoomVariables = LocalUserVariablesFeature::Install(Client);
    Ref<GlobalUserVariablesFeature> GlobalVariables = GlobalUserVariablesFeature::Install(Client);
};

TEST_F(UserVariablesTest, OwnVariablesArePublishedAndKept) {
    const auto hat = std::make_shared<StringVariable>("h\u00FCt");
    // Set before the room is joined, this is neither kept nor sent, which is why only two events
    // arrive below.
    RoomVariables->SetVariable("hat", hat);
    Connect();
    EXPECT_EQ(RoomVariables->GetOrDefault({}, "hat", "none"s), "none") << "nobody was there to see it";

    RoomVariables->SetVariable("hat", hat);
    GlobalVariables->SetVariable("h\u00FCt", hat);
    // In the name, the umlaut is sent as a question mark; in the value, it is kept as UTF-8. The
    // client itself still finds the variable under its full name.
    EXPECT_THAT(Await(Received, 2),
        ElementsAre("room \x00\x00\x00\x03hat\x01h\u00FCt"s, "user \x00\x00\x00\x03h?t\x01h\u00FCt"s));
    EXPECT_EQ(RoomVariables->GetOrDefault({}, "hat", "none"s), "h\u00FCt");
    EXPECT_EQ(GlobalVariables->GetOrDefault(Client->PlayerId(), "h\u00FCt", "none"s), "h\u00FCt");
}

TEST_F(UserVariablesTest, AValueThatCannotBeWrittenChangesNothing) {
    Connect();
    RoomVariables->SetVariable("tags", std::make_shared<StringListVariable>(std::vector{"a"s, "b"s}));
    // The bar separates the texts of a list, so "b|c" would be read back as two of them.
    RoomVariables->SetVariable("tags", std::make_shared<StringListVariable>(std::vector{"a"s, "b|c"s}));
    EXPECT_TRUE(HasLogged(LogLevel::Error,
        "Could not serialize string list a/b|c because it contains the illegal character |"));
    EXPECT_THAT(RoomVariables->GetOrDefault({}, "tags", std::vector<std::string>()), ElementsAre("a", "b"));
    // Sent last to show that the refused list was not sent: it would have arrived before this one
    // and made three events.
    RoomVariables->SetVariable("last", std::make_shared<BoolVariable>(true));
    EXPECT_EQ(Await(Received, 2).size(), 2u);
}

TEST_F(UserVariablesTest, OthersVariablesArriveOneByOneOrTogether) {
    Connect();
    // Where several variables share a message, each value has its length in front as well, since
    // another name may follow it.
    const std::string many = Wire::Number(5) + Wire::Frame("n") + Wire::Frame("\x02" + Wire::Number(2)) +
                             Wire::Frame("b") + Wire::Frame("\x04\x01") + "!"; // a stray byte
    SendFromServer({Update(4, "n", 1), Wire::RoomEvent("gwulvb", many),
        Wire::Event("gwugv", Wire::Number(4) + Number("g", 9))});
    // The handler listens to n in the room, so neither b nor the global g adds an entry.
    EXPECT_THAT(Changes.Entries(), ElementsAre("4: 1", "5: 2"));
    EXPECT_EQ(RoomVariables->GetOrDefault(5, "b", false), true);
    EXPECT_EQ(GlobalVariables->GetOrDefault(4, "g", 0), 9);
    EXPECT_EQ(RoomVariables->GetOrDefault(4, "g", 0), 0) << "each scope has its own";
}

TEST_F(UserVariablesTest, OtherTypesGiveTheDefault) {
    Connect();
    SendFromServer({Wire::RoomEvent("gwulv", Wire::Number(4) + Wire::Frame("n") + "\x01text"),
        Wire::RoomEvent("gwulv", Wire::Number(5) + Wire::Frame("n") + "\x63?"),    // an unknown type
        Wire::RoomEvent("gwulv", Wire::Number(6) + Wire::Frame("n") + "\x02!"),    // cut short
        Wire::RoomEvent("gwulv", Wire::Number(7) + "\xFF\xFF\xFF\xFFn\x03\x01")}); // a negative length
    // The index tells the outcomes apart: 0 if there is no such variable, 1 if there is one of
    // another type.
    const auto outcome = [this](int user) {
        return RoomVariables->GetVariable<IntVariable>(user, "n").Outcome.index();
    };
    EXPECT_EQ(outcome(4), 1u) << "wrong type";
    // An unknown type does not stop the handler, so user 5 has an entry, but one that fits no
    // type.
    EXPECT_EQ(outcome(5), 1u) << "wrong type";
    // Reading the shortened number throws, so nothing is stored for user 6.
    EXPECT_EQ(outcome(6), 0u) << "nothing";
    EXPECT_EQ(outcome(7), 0u) << "nothing";
    EXPECT_EQ(RoomVariables->GetOrDefault(4, "n", 3), 3);
    EXPECT_THAT(Changes.Entries(), IsEmpty());
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Wrong type for variable n: "));
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Wrong type for variable  of user 5"));
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Failed to execute handler for event gwulv: "));
}

TEST_F(UserVariablesTest, VariablesAreTransferredAndRemoved) {
    Connect();
    RoomVariables->SetVariablesRemovedCallback(
        [this](int user, const VariablesFeature::VariableMap& removed) {
            Changes.Write(Engine::Format("{0} lost {1}", user, removed.Count()));
        });
    const auto transfer = [](int from, int to) {
        return Wire::RoomEvent("gwulvt", Wire::Number(from) + Wire::Number(to));
    };
    SendFromServer({Update(5, "n", 1), Update(5, "m", 2), transfer(5, 8)});
    // The new owner's change is reported before the old owner's loss. Nobody listens to m, so its
    // move shows only in the count of 2.
    EXPECT_THAT(Changes.Entries(), ElementsAre("5: 1", "8: 1", "5 lost 2"));
    EXPECT_EQ(RoomVariables->GetOrDefault(8, "m", 0), 2);
    EXPECT_EQ(RoomVariables->GetOrDefault(5, "m", 0), 0);

    Changes.Clear();
    // User 8 gives to himself, and user 5 has nothing left to give or to lose, so no callback may
    // run.
    SendFromServer({transfer(8, 8), transfer(5, 8), Wire::RoomEvent("gwulvr", Wire::Number(5))});
    EXPECT_THAT(Changes.Entries(), IsEmpty());
    EXPECT_EQ(RoomVariables->GetOrDefault(8, "m", 0), 2) << "nobody loses what he gives to himself";

    SendFromServer({Wire::RoomEvent("gwulvr", Wire::Number(8))});
    EXPECT_THAT(Changes.Entries(), ElementsAre("8 lost 2"));
}

TEST_F(UserVariablesTest, LeavingTheRoomForgetsItsVariables) {
    Connect();
    SendFromServer(
        {Update(4, "n", 1), Wire::Event("gwugv", Wire::Number(4) + Number("n", 1)), Wire::LeftRoom(Room)});
    EXPECT_EQ(RoomVariables->GetOrDefault(4, "n", 0), 0);
    EXPECT_EQ(GlobalVariables->GetOrDefault(4, "n", 0), 1);
    // No frame runs between this call and the check, so the variables must be gone when it
    // returns.
    Client->Disconnect(AbortThread::Yes);
    EXPECT_EQ(GlobalVariables->GetOrDefault(4, "n", 0), 0);
}

TEST_F(UserVariablesTest, ASubscriptionEndsWhenItIsDisposed) {
    auto second = RoomVariables->OnVariableChange<IntVariable>(
        "n", {[this](int, const IntVariable&) { Changes.Write("second"); }});
    Connect();
    SendFromServer({Update(4, "n", 1)});
    second.Dispose();
    SendFromServer({Update(4, "n", 2)});
    // The fixture subscribed first and is called first. After the disposal, it alone hears of the
    // second update.
    EXPECT_THAT(Changes.Entries(), ElementsAre("4: 1", "second", "4: 2"));
}

}
