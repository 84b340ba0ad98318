/*
 * Plays the zombie fight through client connections to the local server, with one or two players.
 * A player's recorder turns announced zombies into entities; later messages from the server change
 * the components of those entities, and the tests turn the game until the components show the
 * expected state. The recorder has to be in place before the login, so that zombies announced then
 * are caught, and the next login takes the service over from the player before.
 */
#include "localserver/Enemies.h"

#include "session/features/EnemyShooterFeature.h"
#include "session/features/PrivateServerFeature.h"
#include "session/players/IShooterGameService.h"
#include "session/WorldServerTest.h"
#include "support/ReplaceService.h"
#include "world/entities/components/EnemyRouteComponent.h"
#include "world/entities/components/EnemyStatusComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities;
using namespace Components;
using namespace std::chrono_literals;
using LocalServer::Enemies;
using Shooter::EnemyMode;
using Shooter::EnemyType;
using Status = EnemyStatusComponent::Status;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using testing::UnorderedElementsAre;
namespace Protocol = Server::Generated;

namespace {

// Registers an entity for each zombie that the server announces to one client.
class Zombies final : public Counted, public Shooter::IShooterGameService {
public:
    explicit Zombies(Ref<EntitySystem> entities)
        : _entities(std::move(entities)) {}

    // The entity starts with a route of 0, 0, which the first test below takes to mean that no
    // route has come yet. The status needs no such mark because it arrives complete with this
    // call.
    Task<> Create(EntityId id, EnemyMode mode, double health, std::optional<EntityId> controlledBy,
        EnemyType type) override {
        _entities->RegisterEntity(
            id, EntitySystem::Components{Make<EnemyRouteComponent>(0, 0),
                    Make<EnemyStatusComponent>(mode, health, std::move(controlledBy), type)});
        Ids.push_back(id);
        return CompletedTask();
    }

    void ReceiveHighScore(const Protocol::UpdateRoomHighScore& update) override {
        Records.emplace_back(update.avatar().nickname(), update.score());
    }

    std::vector<EntityId> Ids;
    std::vector<std::pair<std::string, int>> Records;

private:
    const Ref<EntitySystem> _entities;
};

}

class EnemiesTest : public WorldServerTest {
protected:
    struct Hunter {
        WorldServerTest::Client Client;
        Ref<Zombies> Known;

        const Shooter::Server::EnemyShooterFeature& Fight() const { return *Client.Server().ShooterFeature; }

        // The zombie must already be an entity at this client, as the component is dereferenced
        // without a check. Waiting for its id in Known is enough.
        const Status& StatusOf(const EntityId& zombie) const {
            return Client.Find<EnemyStatusComponent>(zombie)->CurrentStatus();
        }
    };

    // Logs a player in to a private server. Records reach only the player who logged in last.
    Hunter LogInHunter(const std::string& userId,
        const std::string& place = std::string(LocalServer::PrivateServers::ApocalypticWorld)) {
        Server.Locked([&] { EXPECT_EQ(World.PrivateServers().SetDestination(userId, place), ""); });
        Hunter hunter{MakeClient(userId), nullptr};
        hunter.Known = Make<Zombies>(hunter.Client.Entities);
        ReplaceService<Shooter::IShooterGameService>(hunter.Known);
        LogIn(hunter.Client, userId);
        return hunter;
    }

    // Waits until all these players see the zombie in this state.
    void WaitForStatus(
        const std::vector<const Hunter*>& hunters, const EntityId& zombie, const Status& status) {
        for (const Hunter* const hunter : hunters)
            TurnUntil([&] { return hunter->StatusOf(zombie) == status; });
    }

    // Turns the callback of SendGameEnd into something a test can await. The lambda keeps a copy
    // of the reply source, which completes the same task as the one here.
    Protocol::PlayerGameEndResponse EndRound(const Hunter& hunter) {
        const TaskSource<Protocol::PlayerGameEndResponse> reply;
        hunter.Fight().SendGameEnd(
            [reply](const Protocol::PlayerGameEndResponse& response) { reply.TrySetResult(response); });
        return Await(reply.Task());
    }

    // A zombie that chases nobody and has full health. Common zombies have 100: in the fight below
    // a hit of 40 leaves 60.
    static Status Well() { return {EnemyMode::Wandering, Enemies::CommonHealth, {}, EnemyType::Common}; }
};

TEST_F(EnemiesTest, SevenZombiesWalkFourWaysByNight) {
    const Hunter ana = LogInHunter("ana");
    EXPECT_TRUE(Await(ana.Fight().IsMechanicRunning()));
    TurnUntil([&] { return ana.Known->Ids.size() == 7; });
    // Asked after the zombies have arrived, so none of their starting times may lie later than
    // this.
    const std::int64_t now = Await(ana.Fight().GetEnemyShooterTimestamp());
    // Starting times by route. Seven zombies share four routes, so at least one route has several
    // of them, and those stand apart only if they started at different times.
    std::map<int, std::set<std::int64_t>> starts;
    int elite = 0;
    for (const EntityId& id : ana.Known->Ids) {
        const auto route = ana.Client.Find<EnemyRouteComponent>(id);
        TurnUntil([&] { return route->Coordinates().Timestamp != 0; });
        EXPECT_LE(route->Coordinates().Timestamp, now);
        EXPECT_TRUE(starts[route->Coordinates().Id].insert(route->Coordinates().Timestamp).second)
            << "Two zombies would walk in the same place.";
        elite += ana.StatusOf(id).Type == EnemyType::Elite;
    }
    EXPECT_THAT(starts, SizeIs(4));
    EXPECT_EQ(elite, 1);
    Server.Tick(1min);
    EXPECT_GE(Await(ana.Fight().GetEnemyShooterTimestamp()), now + 60'000);
}

TEST_F(EnemiesTest, EverybodySeesTheSameFight) {
    const Hunter ana = LogInHunter("ana");
    // Ana's seven have to arrive before bob logs in, because his recorder then replaces hers.
    TurnUntil([&] { return ana.Known->Ids.size() == 7; });
    const Hunter bob = LogInHunter("bob");
    TurnUntil([&] { return bob.Known->Ids.size() == 7; });
    const EntityId zombie = ana.Known->Ids[0];
    const auto chasing = [&](const char* whom, double health) {
        return Status{EnemyMode::Aggro, health, AvatarOf(whom), EnemyType::Common};
    };
    const auto lying = [&](const char* whom) {
        return Status{EnemyMode::Death, 0, AvatarOf(whom), EnemyType::Common};
    };
    // A zombie chases the player who hits it first.
    ana.Fight().SendHitMessage(zombie, 40);
    WaitForStatus({&ana, &bob}, zombie, chasing("ana", 60));
    // From 60 health the hits of 10 and 20 lead to 30. The hit of -10 must not heal, or 40 would
    // be left, and bob's wish to be chased must not take the zombie from ana.
    bob.Fight().SendHitMessage(zombie, 10);
    bob.Fight().SendHitMessage(zombie, -10);
    bob.Fight().SendAggroStart(zombie);
    bob.Fight().SendHitMessage(zombie, 20);
    WaitForStatus({&ana, &bob}, zombie, chasing("ana", 30));
    // Bob strikes the last blow, 30 - 30 = 0, but the dead zombie still names ana, whom it was
    // chasing.
    bob.Fight().SendHitMessage(zombie, 30);
    WaitForStatus({&ana, &bob}, zombie, lying("ana"));

    // A zombie gets up when a client says so, or after some time.
    ana.Fight().SendEnemyRespawn(zombie);
    WaitForStatus({&ana, &bob}, zombie, Well());
    bob.Fight().SendAggroStart(zombie);
    WaitForStatus({&ana, &bob}, zombie, chasing("bob", 100));
    // A report of death kills at once, here at 100 health and from a player who isn't being
    // chased.
    ana.Fight().SendEnemyDeath(zombie);
    WaitForStatus({&ana, &bob}, zombie, lying("bob"));
    Server.Tick(10s);
    WaitForStatus({&ana, &bob}, zombie, Well());

    // A player who wakes up after a knock-out is no longer chased.
    bob.Fight().SendHitMessage(zombie, 40);
    WaitForStatus({&ana, &bob}, zombie, chasing("bob", 60));
    // The zombie lets go of bob but keeps its 60 health; getting up after death, in contrast,
    // restores 100.
    ana.Fight().SendPlayerRespawnMessage();
    bob.Fight().SendPlayerRespawnMessage();
    WaitForStatus({&ana, &bob}, zombie, {EnemyMode::Wandering, 60, {}, EnemyType::Common});

    // A zombie dies when the player whom it chases leaves.
    bob.Fight().SendAggroStart(zombie);
    WaitForStatus({&ana}, zombie, chasing("bob", 60));
    const Status left = lying("bob");
    Await(bob.Client.Controller->Disconnect());
    WaitForStatus({&ana}, zombie, left);
}

TEST_F(EnemiesTest, ShotsAreSeenByTheOthersOnly) {
    const Hunter ana = LogInHunter("ana");
    const Hunter bob = LogInHunter("bob");
    ana.Fight().SendFireMessage({1, 2, 3});
    // Shots that reach any client are recorded by the latest client's players.
    TurnUntil([&] { return !bob.Client.Players->Shots.empty(); });
    // Ana's answer comes after anything sent to her earlier, so a shot echoed to its sender would
    // show up as a second entry in the next check.
    Await(ana.Fight().GetEnemyShooterTimestamp());
    EXPECT_THAT(bob.Client.Players->Shots, ElementsAre(Pair("ana", Vector3(1, 2, 3))));
}

TEST_F(EnemiesTest, ARoundBringsPointsRewardsAndPerhapsTheRecord) {
    const Hunter ana = LogInHunter("ana");
    TurnUntil([&] { return ana.Known->Ids.size() == 7; });
    std::vector<EntityId> common;
    std::ranges::copy_if(ana.Known->Ids, std::back_inserter(common),
        [&](const EntityId& id) { return ana.StatusOf(id).Type == EnemyType::Common; });
    ana.Fight().FetchHighScore();
    ana.Fight().SendGameStart();
    for (int i = 0; i < 3; ++i) {
        // Each death is reported twice. Three zombies at 5 points give 15, where counting the
        // repeats would give 30.
        ana.Fight().SendEnemyDeath(common[static_cast<std::size_t>(i)]);
        ana.Fight().SendEnemyDeath(common[static_cast<std::size_t>(i)]);
    }
    // The zombie that still chases ana when the round ends dies too, but brings no points: the
    // result stays at 15 instead of 20.
    ana.Fight().SendAggroStart(common[3]);
    const auto first = EndRound(ana);
    EXPECT_EQ(first.oldtrackprogress(), 0);
    EXPECT_EQ(first.currenttrackprogress(), 15) << "A zombie dies only once.";
    ASSERT_EQ(first.receivedrewards_size(), 1);
    const int nightcap = first.receivedrewards(0).key();
    EXPECT_EQ(nightcap, Enemies::Rewards[0].Item);
    Server.Locked([&] { EXPECT_EQ(World.Profiles().Of("ana").Items.at(nightcap), 1); });
    TurnUntil([&] { return ana.StatusOf(common[3]).Mode == EnemyMode::Death; });
    ASSERT_THAT(ana.Known->Records, SizeIs(1)) << "There was no record before.";
    EXPECT_THAT(ana.Known->Records[0], Pair(testing::StartsWith("ana"), 15));

    // A round without points takes nothing away.
    ana.Fight().SendPlayerDeathMessage(common[0]);
    const auto second = EndRound(ana);
    // Progress carries over from round to round: this one starts from the 15 that the first one
    // reached.
    EXPECT_EQ(second.oldtrackprogress(), 15);
    EXPECT_EQ(second.currenttrackprogress(), 15);
    EXPECT_EQ(second.receivedrewards_size(), 0);
    EXPECT_THAT(ana.Known->Records, SizeIs(1));

    // A round that was given up doesn't count.
    ana.Fight().SendEnemyDeath(common[4]);
    // Quitting discards the 5 points for the fifth common zombie, so the progress stays at 15
    // instead of rising to 20.
    ana.Fight().SendGameQuit();
    EXPECT_EQ(EndRound(ana).currenttrackprogress(), 15);

    const Hunter bob = LogInHunter("bob");
    bob.Fight().FetchHighScore();
    TurnUntil([&] { return !bob.Known->Records.empty(); });
    EXPECT_EQ(bob.Known->Records, ana.Known->Records);
}

TEST_F(EnemiesTest, ZombiesComeAndGoWithTheTheme) {
    Server.Locked([&] { World.PrivateServers().Create("ana", "Home"); });
    const std::string home = "server-of-ana";
    const Hunter ana = LogInHunter("ana", home);
    const auto setTheme = [&](int theme) {
        EXPECT_TRUE(Await(ana.Client.Server().PrivateServer->UpdatePrivateServerTheme(theme, home)));
    };
    EXPECT_FALSE(Await(ana.Fight().IsMechanicRunning()));
    EXPECT_THAT(ana.Known->Ids, IsEmpty());
    setTheme(LocalServer::PrivateServers::ApocalypticTheme);
    TurnUntil([&] { return ana.Known->Ids.size() == 7; });
    EXPECT_TRUE(Await(ana.Fight().IsMechanicRunning()));
    setTheme(LocalServer::PrivateServer::DefaultTheme);
    // The recorder keeps the ids of zombies that are gone, so they can be looked up in the entity
    // system one by one.
    for (const EntityId& id : ana.Known->Ids)
        TurnUntil([&] { return !ana.Client.Entities->TryGet(id); });
}
