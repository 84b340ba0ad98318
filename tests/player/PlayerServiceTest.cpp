#include "player/PlayersTest.h"

#include "engine/scene/Scene.h"
#include "session/features/KeepAliveFeature.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(PlayersTest, TheLocalPlayerWaitsForHisSpawnPointAndStandsThere) {
    const auto coming = Players->WaitForLocalPlayer();
    LogIn();
    const Other bob = Join("bob");
    Meet(bob);
    EXPECT_FALSE(coming.IsCompleted()) << "others are no local player";
    EXPECT_THROW(Players->GetLocalPlayer(), InvalidOperationError);
    AddSpawnPoint({3, 0, 5}, {0, 90, 0});
    const auto player = Await(coming);
    EXPECT_EQ(player->Root()->Transform().Position(), Vector3(3, 0, 5));
    EXPECT_NEAR(player->Root()->Transform().Euler().y, 90, 0.01f);
    EXPECT_EQ(player, Players->GetLocalPlayer());
    EXPECT_EQ(player->Root()->Name(),
        Format("LocalPlayerController Entity={0} RoomId={0} UserId=me", player->Entity()->Id()));
    EXPECT_EQ(Map->GetRemotes().Keys(), std::vector{bob.Entity});
}

TEST_F(PlayersTest, APlayerWhoLeavesIsRemovedEverywhere) {
    Enter();
    std::vector<std::string> events;
    Players->PlayerAdded().Subscribe(
        [&](const PlayerRef& player) { events.push_back("+" + player->Id().ToString()); });
    Map->OnPlayerRegistered().Subscribe([&](const auto&) { events.push_back("icon"); });
    Players->PlayerRemoved().Subscribe([&](const PlayerRef& player) {
        EXPECT_FALSE(Players->TryGet(player->Id()));
        events.push_back((player->Root() ? "-" : "late -") + player->Id().ToString());
    });
    const Other bob = Join("bob");
    const Handle<SceneNode> root = Meet(bob).Root();
    bob.Server->Disconnect();
    TurnUntil([&] { return !Players->TryGet(bob.Entity); });
    Turn();
    EXPECT_FALSE(root);
    EXPECT_FALSE(Entities->TryGet(bob.Entity));
    EXPECT_TRUE(Map->GetRemotes().IsEmpty());

    const EntityId own = Players->GetLocalPlayer()->Entity()->Id();
    Entities->RemoveEntity(own);
    EXPECT_FALSE(Players->TryGetLocalPlayer());
    EXPECT_THAT(events, ElementsAre("+bob", "icon", "-bob", "-me"));
    EXPECT_THAT(Logged(LogLevel::Error), testing::IsEmpty());
    Players->Remove(own);
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("[PlayerManager] Removing a nonexistent player"));
}

TEST_F(PlayersTest, PlayersWhoAreAnnouncedTwiceOrLeaveEarlyLeaveNoCopiesBehind) {
    Enter();
    int added = 0;
    Players->PlayerAdded().Subscribe([&](const PlayerRef&) { ++added; });
    Entities->Dispatcher().SetPaused(true);
    const Other bob = Join("bob");
    const Other carla = Join("carla");
    // Bob is announced once more, as in a list that is sent to a player who knows him already.
    Server::Generated::AvatarJoinedResponse again;
    again.set_userid("bob");
    again.set_entityid(bob.Entity.ToString());
    again.set_roomuserid(std::stoi(bob.Entity.ToString()));
    again.mutable_avatar()->add_equippeditems(1);
    Server.SendToRoom(
        LocalServer::GameWorld::MainRoom, LocalServer::Wire::RoomEvent("aj", again.SerializeAsString()));
    Settle();
    carla.Server->Disconnect();
    TurnUntil([&] { return !Server.Locked([&] { return Server.UsersIn(1).size() == 3; }); });
    Settle();
    Entities->Dispatcher().SetPaused(false);
    Meet(bob);
    Turn(0, 10);
    EXPECT_EQ(added, 1);
    EXPECT_FALSE(Entities->TryGet(carla.Entity));
    EXPECT_EQ(Players->PlayersByUserId().Count(), 2u);

    // The same while the player's object is still being made.
    const Ref<Player::PlayerService> players = Players;
    const CancellationSource leaving;
    const Player::PlayerService::PlayerIds dora{
        EntityId("77"), Server::DataStructures::UserId("dora"), Server::DataStructures::RoomUserId(77)};
    const auto first = players->Create(Player::PlayerService::Type::Remote, dora, leaving.Token());
    EXPECT_TRUE(players->Create(Player::PlayerService::Type::Remote, dora).IsCompleted());
    leaving.Cancel();
    const auto second = players->Create(Player::PlayerService::Type::Remote, dora);
    Await(second);
    EXPECT_TRUE(first.IsCancelled());
    EXPECT_TRUE(players->TryGet(dora.Entity));
    EXPECT_EQ(added, 2);
    Turn();
    EXPECT_EQ(FindAll<Character::RemotePlayable>().size(), 2u);
}

TEST_F(PlayersTest, NobodyArrivesInAWorldThatEndsWhenTheMachineWakes) {
    using Server::Features::KeepAliveFeature;
    Enter();
    Controller->Connection()->KeepAlive->IdleTimeDisconnect().Subscribe(
        [this] { Controller->Disconnect().Forget(); });
    Entities->Dispatcher().SetPaused(true);
    const Other bob = Join("bob");
    Settle();
    Entities->Dispatcher().SetPaused(false);
    // In one frame, the connection ends and bob's avatar would be made.
    Turn(KeepAliveFeature::IDLE_TIMEOUT + 1);
    Turn(0, 10);
    EXPECT_FALSE(Controller->Connection());
    EXPECT_FALSE(Entities->TryGet(bob.Entity));
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(PlayersTest, AFailedCreationLeavesNothingOfThePlayer) {
    Enter();
    const Player::PlayerService::PlayerIds odd{
        EntityId("no number"), Server::DataStructures::UserId("odd"), Server::DataStructures::RoomUserId(9)};
    EXPECT_THROW(Await(Players->Create(Player::PlayerService::Type::Remote, odd)), FormatError);
    Turn();
    EXPECT_FALSE(Players->PlayerAlreadyExists(odd.User));
    EXPECT_FALSE(Entities->TryGet(odd.Entity));
    EXPECT_TRUE(FindAll<Character::RemotePlayable>().empty());
    EXPECT_THROW(
        Await(Players->Create(static_cast<Player::PlayerService::Type>(7), odd)), ArgumentOutOfRangeError);
}
