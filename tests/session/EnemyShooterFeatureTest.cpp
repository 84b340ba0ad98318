/*
 * Checks the client's part of the zombie fight message by message, with one client and a server
 * whose handlers the tests supply. Outgoing calls are recorded at the server as pairs of key and
 * payload and compared byte for byte. Incoming events are sent to the main room, and their effect
 * is read from components, from a recording service or from the list of shots. Messages take time
 * in both directions, so the tests turn the game until the result is there.
 */
#include "session/features/EnemyShooterFeature.h"
#include "protocol/EventKeys.h"
#include "session/features/RoomChangeFeature.h"
#include "session/players/IShooterGameService.h"
#include "session/WorldServerTest.h"
#include "world/entities/components/EnemyRouteComponent.h"
#include "world/entities/components/EnemyStatusComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using namespace Components;
using Shooter::EnemyMode;
using Shooter::EnemyType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
namespace Protocol = Server::Generated;

namespace {

// Records the zombies and the high score that the connection announces.
class Announced final : public Counted, public Shooter::IShooterGameService {
public:
    Task<> Create(EntityId entityId, EnemyMode mode, double health, std::optional<EntityId> controlledBy,
        EnemyType type) override {
        // A zombie becomes one line of id, mode, health, controller and type, with the client's
        // own enum numbers: "b 1 60 ana 1" is zombie b, chasing ana with 60 health.
        Zombies.push_back(Format("{0} {1} {2} {3} {4}", entityId, static_cast<int>(mode), health,
            controlledBy ? controlledBy->ToString() : "nobody", static_cast<int>(type)));
        return CompletedTask();
    }

    void ReceiveHighScore(const Protocol::UpdateRoomHighScore& update) override { Record = update.score(); }

    std::vector<std::string> Zombies;
    int Record = 0;
};

// Mode and type are plain numbers so that a test can also send values that have no counterpart in
// the client, such as 7 and 9.
Protocol::EnemyStatusUpdate Status(
    const char* id, int mode, double health, const char* controller = "", int type = 0) {
    Protocol::EnemyStatusUpdate status;
    status.set_entityid(id);
    status.set_mode(static_cast<Protocol::EnemyMode>(mode));
    status.set_health(health);
    status.set_controlledby(controller);
    status.set_type(static_cast<Protocol::EnemyType>(type));
    return status;
}

Protocol::EnemyRouteUpdate Route(const char* id, int route, std::int64_t start) {
    Protocol::EnemyRouteUpdate update;
    update.set_entityid(id);
    update.set_id(route);
    update.set_startingtickat(start);
    return update;
}

}

class EnemyShooterFeatureTest : public WorldServerTest {
protected:
    // The server's handlers use members of this class.
    ~EnemyShooterFeatureTest() override { Server.Stop(); }

    // Keys and contents of the events that the server has received.
    using Events = std::vector<std::pair<std::string, std::string>>;

    void Listen(const std::vector<std::string>& keys) {
        for (const std::string& key : keys) {
            Server.On(key, [this](const LocalServer::ReceivedEvent& event) {
                EXPECT_TRUE(event.IsRoomEvent);
                // Positions are the one kind of event here that may be lost; the rest must go the
                // reliable way.
                EXPECT_EQ(event.IsReliable, event.Key != "espu");
                _events.emplace_back(event.Key, event.Payload);
            });
        }
    }

    // May return more than count events, so a comparison with the full list also notices surplus
    // ones. With 0 it asks for nothing new.
    Events WaitFor(std::size_t count) {
        // Handlers add to the list while the test runs, so it is copied under the server's lock.
        const auto events = [this] { return Server.Locked([this] { return _events; }); };
        TurnUntil([&] { return events().size() >= count; });
        return events();
    }

    void SendToClients(const char* key, const google::protobuf::Message& message) {
        Server.SendToRoom(
            LocalServer::GameWorld::MainRoom, LocalServer::Wire::RoomEvent(key, message.SerializeAsString()));
    }

private:
    Events _events;
};

TEST_F(EnemyShooterFeatureTest, TheServerGetsEachEventOfTheFight) {
    const Client ana = Enter("ana");
    const auto& feature = *ana.Server().ShooterFeature;
    Listen({"espgs", "espgq", "esede", "esedr", "eseas", "esphe", "esehp", "espde", "esprs", "esfi", "eshs"});
    const EntityId zombie("e1");
    feature.SendGameStart();
    feature.SendGameQuit();
    feature.SendEnemyDeath(zombie);
    feature.SendEnemyRespawn(zombie);
    feature.SendAggroStart(zombie);
    feature.SendHitMessage(zombie, 40);
    feature.SendEnemyHitPlayer(zombie, 2.5f);
    feature.SendPlayerDeathMessage(zombie);
    feature.SendPlayerRespawnMessage();
    feature.SendFireMessage({1, 0, 2});
    feature.FetchHighScore();
    // The length is given because the payloads contain zero bytes, where a plain conversion from
    // text would stop.
    const auto bytes = [](const char* text, std::size_t length) { return std::string(text, length); };
    // Split in two because a hex escape takes in the hex digits that follow: joined, \x02 and e1
    // would become one number.
    const std::string id = "\x0a\x02"
                           "e1";
    // The id in eseas has the tag 0x12 and so can't share the string of the others. The shot at
    // {1, 0, 2} takes 12 bytes and not 17, as Protocol Buffers leaves out the coordinate that is
    // 0.
    EXPECT_THAT(WaitFor(11),
        ElementsAre(Pair("espgs", ""), Pair("espgq", ""), Pair("esede", id), Pair("esedr", id),
            Pair("eseas", "\x12\x02"
                          "e1"),
            Pair("esphe", id + bytes("\x15\0\0\x20\x42", 5)),
            Pair("esehp", id + bytes("\x15\0\0\x20\x40", 5)), Pair("espde", id), Pair("esprs", ""),
            Pair("esfi", bytes("\x0a\x0a\x0d\0\0\x80\x3f\x1d\0\0\0\x40", 12)), Pair("eshs", "")));
}

TEST_F(EnemyShooterFeatureTest, AZombiesPositionTravelsAsASmallRecord) {
    const Client ana = Enter("ana");
    Listen({"espu"});
    const auto place = Make<TransformComponent>();
    place->Apply(*place, {Vector3(1, 2, 3), Vector3(0, 90, 0), std::uint8_t(5)});
    // One byte for the sequence 5, twelve for the position 1, 2, 3 and four for the 90 degrees
    // around y make 17 bytes. The other two angles are not sent.
    const std::string pose("\5\x3f\x80\0\0\x40\0\0\0\x40\x40\0\0\x42\xb4\0\0", 17);
    const std::string name = "sömmn";
    // The length in front of the id counts bytes, not letters: in UTF-8 the five letters of the
    // second name take six. 255 is the longest that one byte can express.
    for (const std::string& id : {std::string("e1"), name, std::string(255, 'x')}) {
        const std::string record = static_cast<char>(id.size()) + id + pose;
        // Datagrams may be lost, and earlier ones may come late.
        TurnUntil([&] {
            ana.Server().ShooterFeature->SendEnemyState(EntityId(id), *place);
            return Server.Locked([&] {
                return std::ranges::any_of(
                    WaitFor(0), [&](const auto& event) { return event.second == record; });
            });
        });
    }
    // One byte more no longer fits the length, so the state is refused with a logged error, not an
    // exception.
    ana.Server().ShooterFeature->SendEnemyState(EntityId(std::string(256, 'x')), *place);
    EXPECT_THAT(Logged(LogLevel::Error), testing::Contains(testing::HasSubstr("its id is too long")));
}

TEST_F(EnemyShooterFeatureTest, TheServerAnnouncesZombiesAndTheirChanges) {
    const Client ana = Enter("ana");
    // No service for zombies is registered yet, so this one is dropped. It must neither raise an
    // error nor turn up in the list further down.
    SendToClients("esi", Status("early", 0, 100));
    const auto zombie = ana.Entities->RegisterEntity(
        EntityId("z"), EntitySystem::Components{Make<EnemyRouteComponent>(0, 0),
                           Make<EnemyStatusComponent>(EnemyMode::None, 0, std::nullopt, EnemyType::Common)});
    const auto status = zombie->GetComponent<EnemyStatusComponent>();
    const auto route = zombie->GetComponent<EnemyRouteComponent>();

    struct Case {
        int SentMode;
        EnemyMode Mode;
        int SentType;
        EnemyType Type;
    };

    const auto announced = Make<Announced>();
    // The numbers on the wire are translated: 2 becomes Death and 1 becomes Aggro, while the
    // unknown mode 7 and type 9 fall back to Wandering and Common.
    for (const Case& each :
        {Case{2, EnemyMode::Death, 1, EnemyType::Elite}, Case{1, EnemyMode::Aggro, 0, EnemyType::Common},
            Case{7, EnemyMode::Wandering, 9, EnemyType::Common}}) {
        SendToClients("esu", Status("z", each.SentMode, 50, "ana", each.SentType));
        // Waiting for the mode alone is enough, since it changes with each case and the rest comes
        // in the same message.
        TurnUntil([&] { return status->CurrentStatus().Mode == each.Mode; });
        const EnemyStatusComponent::Status expected{each.Mode, 50, EntityId("ana"), each.Type};
        EXPECT_EQ(status->CurrentStatus(), expected);
    }
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty()) << "the service for zombies is optional";

    Utils::ServiceLocator::Add<Shooter::IShooterGameService>(announced);
    Protocol::EnemyStatusState all;
    *all.add_entities() = Status("a", 0, 100);
    *all.add_entities() = Status("b", 1, 60, "ana", 1);
    SendToClients("ess", all);
    SendToClients("esi", Status("c", 2, 0));
    TurnUntil([&] { return announced->Zombies.size() == 3; });
    // Zombie c was sent with mode 2 and is listed with 3, the client's own number for Death.
    EXPECT_THAT(announced->Zombies, ElementsAre("a 0 100 nobody 0", "b 1 60 ana 1", "c 3 0 nobody 0"));

    Protocol::EnemyRouteState routes;
    *routes.add_entities() = Route("z", 3, 1000);
    SendToClients("ers", routes);
    TurnUntil([&] { return route->Coordinates() == EnemyRouteComponent::RouteCoordinates{3, 1000}; });
    SendToClients("eri", Route("z", 4, 2000));
    TurnUntil([&] { return route->Coordinates() == EnemyRouteComponent::RouteCoordinates{4, 2000}; });

    Protocol::UpdateRoomHighScore record;
    record.set_score(35);
    SendToClients("eshsu", record);
    TurnUntil([&] { return announced->Record == 35; });
}

TEST_F(EnemyShooterFeatureTest, BetweenTwoRoomsOnlyTheRecordIsReceived) {
    const Client ana = Enter("ana");
    const auto announced = Make<Announced>();
    Utils::ServiceLocator::Add<Shooter::IShooterGameService>(announced);
    ana.Entities->SetBetweenRooms(true);
    SendToClients("esi", Status("former", 0, 100));
    const std::string pose(LocalServer::PoseSize, '\0');
    Server.SendToRoom(LocalServer::GameWorld::MainRoom,
        LocalServer::Wire::RoomEvent(
            "EPC", LocalServer::CompressPositions(LocalServer::PositionRecord("former", pose))));
    // The next room's scene has asked for it.
    Protocol::UpdateRoomHighScore record;
    record.set_score(35);
    // Sent last on purpose: once the record is there, the zombie and the position sent before it
    // have been handled too, and it means something that neither left a trace.
    SendToClients("eshsu", record);
    TurnUntil([&] { return announced->Record == 35; });
    EXPECT_THAT(announced->Zombies, IsEmpty());
    EXPECT_FALSE(ana.Entities->TryGet(EntityId("former")));

    Await(ana.Server().RoomChange->ChangeRoom(RoomChange::RoomType::MAIN));
    SendToClients("esi", Status("next", 0, 100));
    TurnUntil([&] { return !announced->Zombies.empty(); });
    EXPECT_THAT(announced->Zombies, ElementsAre(testing::StartsWith("next")));
}

TEST_F(EnemyShooterFeatureTest, ShotsOfOthersAreShown) {
    const Client ana = Enter("ana");
    Protocol::FireBroadcast fire;
    fire.set_senderuserid("bob");
    // Only y is set; the missing coordinates arrive as 0. Bob needs no connection, as the
    // shooter's name comes from the message.
    fire.mutable_destination()->set_y(2);
    SendToClients("esfi", fire);
    TurnUntil([&] { return !ana.Players->Shots.empty(); });
    EXPECT_THAT(ana.Players->Shots, ElementsAre(Pair("bob", Vector3(0, 2, 0))));
}

TEST_F(EnemyShooterFeatureTest, TheServerAnswersRequests) {
    const Client ana = Enter("ana");
    const auto& feature = *ana.Server().ShooterFeature;
    Server.OnRequest<Protocol::GetShooterTimestampRequest, Protocol::GetShooterTimestampResponse>(
        "ests", [](auto&, const auto&, auto& response) { response.set_timestamp(1'700'000'000'000); });
    EXPECT_EQ(Await(feature.GetEnemyShooterTimestamp()), 1'700'000'000'000);
    Server.OnRequest<Protocol::GetShooterTimestampRequest, Protocol::GetShooterTimestampResponse>(
        "ests", [](auto&, const auto&, auto& response) {
            response.set_timestamp(5);
            // An error in the header outweighs the content: the caller gets 0 and not the 5.
            response.mutable_header()->set_errormessage("no clock");
        });
    EXPECT_EQ(Await(feature.GetEnemyShooterTimestamp()), 0);

    Server.OnRequest<Protocol::IsRunningEnemyShooterRequest, Protocol::IsRunningEnemyShooterResponse>(
        "esir", [](auto&, const auto&, auto& response) { response.set_isrunningenemyshooter(true); });
    EXPECT_TRUE(Await(feature.IsMechanicRunning()));

    Server.OnRequest<Protocol::PlayerGameEndRequest, Protocol::PlayerGameEndResponse>(
        "espge", [](auto&, const auto&, auto& response) { response.set_currenttrackprogress(20); });
    int progress = 0;
    feature.SendGameEnd(
        [&](const Protocol::PlayerGameEndResponse& response) { progress = response.currenttrackprogress(); });
    TurnUntil([&] { return progress == 20; });
}
