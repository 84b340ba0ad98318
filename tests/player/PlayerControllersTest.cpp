#include "engine/input/Input.h"
#include "physics/SphereCollider.h"
#include "player/hud/HUDService.h"
#include "player/PlayersTest.h"
#include "player/spawning/WorldRespawner.h"
#include "protocol/enemyShooter.pb.h"
#include "protocol/room.pb.h"
#include "session/features/EntityFeature.h"
#include "world/entities/components/CameraSlotComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Components::OccupantComponent;
using testing::ElementsAre;

namespace {

// Records the messages that reach the server under this key, and keeps them from being handled.
template <class Message>
std::shared_ptr<std::vector<Message>> Intercept(LocalServer::GameServer& server, std::string key) {
    const auto caught = std::make_shared<std::vector<Message>>();
    server.On(std::move(key), [caught](const LocalServer::ReceivedEvent& event) {
        caught->emplace_back().ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size()));
    });
    return caught;
}

void PressSpace() {
    Part<Input>().Write("<Keyboard>/space", 1);
    Part<Input>().Write("<Keyboard>/space", 0);
}

}

class PlayerControllersTest : public PlayersTest {
protected:
    static bool IsSeated(const LocalPlayerController& player) {
        return !player.CharacterController()->Motor->IsEnabled();
    }

    void Sit(const LocalPlayerController& player, const std::string& seat) {
        Controller->Connection()->Entity->SendSlotUpdate(EntityId(seat), player.Entity()->Id(), true, "");
        TurnUntil([&] {
            return player.Entity()->GetComponent<OccupantComponent>()->Vessel() == EntityId(seat) &&
                   IsSeated(player);
        });
        Turn(0, 2);
    }
};

TEST_F(PlayerControllersTest, ASeatedPlayerRequestsToGetUpOnceAndThenStandsBesideTheSeat) {
    LocalPlayerController& player = Enter();
    AddSeat("bench", {5, 1, 5});
    Turn(0, 3);
    Sit(player, "bench");
    EXPECT_EQ(player.Root()->Transform().Position(), Vector3(5, 1, 5));
    const auto sent = player.Entity()->GetComponent<Entities::Components::TransformComponent>();
    TurnUntil([&] { return sent->Position().x == 5; }, 0.02);
    // Waking up enables all controls.
    player.CharacterController()->AllowPlayerInputs();
    Turn(Frame);

    const auto asked = Intercept<Server::Generated::UpdateEntitySlotRequest>(Server, "seu");
    PressSpace();
    Turn(Frame);
    Settle();
    ASSERT_EQ(asked->size(), 1u);
    EXPECT_FALSE(asked->front().occupying());
    EXPECT_TRUE(IsSeated(player)) << "the server has not answered";
    Server::Generated::UpdateEntitySlotResponse freed;
    freed.set_entityid("bench");
    freed.set_placeable(player.Entity()->Id().ToString());
    Server.SendToRoom(1, LocalServer::Wire::RoomEvent("suc", freed.SerializeAsString()));
    TurnUntil([&] { return !IsSeated(player); });
    EXPECT_EQ(player.Root()->Transform().Position(), Vector3(7, 1, 5));
    EXPECT_FALSE(player.Root()->Parent());
    TurnUntil([&] { return sent->Position().x != 5; }, 0.02);
    EXPECT_NEAR(sent->Position().x, 7, 0.01f) << "The others don't see him turn back to the seat.";
    Turn(Frame);
    const auto input = Utils::ServiceLocator::Get<InputSystem::InputManager>();
    EXPECT_TRUE(input->BaseInputActions().AvatarControls().Jump().IsEnabled());
    PressSpace();
    Turn(Frame);
    Settle();
    EXPECT_EQ(asked->size(), 1u);
}

TEST_F(PlayerControllersTest, SittingDownAndGettingUpHappenAtOnceWhileTheFigureGlides) {
    LocalPlayerController& player = Enter();
    const Other bob = Join("bob");
    RemotePlayerController& his = Meet(bob);
    AddSeat("bench", {2, 0, 5});
    AddSeat("chair", {-2, 0, 5});
    Turn(0, 3);
    EXPECT_GT(Length(his.Root()->Transform().Position()), 1000) << "His client hasn't told his place yet.";
    his.Root()->Transform().SetPosition(Vector3());
    const auto figureOf = [](const Player::APlayerController& who) -> const Transform& {
        return who.CharacterView()->Animator()->Transform();
    };
    // Each player asks for himself.
    const auto ask = [&](const std::string& seat, const Entities::EntityId& who, bool isOccupied) {
        if (who != bob.Entity) {
            Controller->Connection()->Entity->SendSlotUpdate(EntityId(seat), who, isOccupied, "");
            return;
        }
        Server::Generated::UpdateEntitySlotRequest request;
        request.set_entityid(seat);
        request.set_placeable(who.ToString());
        request.set_occupying(isOccupied);
        bob.Send("seu", request);
    };

    struct Case {
        std::string Seat;
        Player::APlayerController& Who;
    };

    for (const Case& each : {Case{"bench", player}, Case{"chair", his}}) {
        SCOPED_TRACE(each.Seat);
        const Transform& root = each.Who.Root()->Transform();
        const Transform& figure = figureOf(each.Who);
        const auto occupant = each.Who.Entity()->GetComponent<OccupantComponent>();
        for (const bool sits : {true, false}) {
            const Vector3 start = root.Position();
            ask(each.Seat, each.Who.Entity()->Id(), sits);
            TurnUntil([&] { return root.Position() != start; });
            const Vector3 end = root.Position();
            EXPECT_EQ(occupant->Vessel().has_value(), sits);
            EXPECT_LT(
                Distance(end, Vector3(each.Seat == "bench" ? 2 : -2, 0, 5) + Vector3(sits ? 0 : 2, 0, 0)),
                0.001f);
            EXPECT_LT(Distance(figure.Position(), start), 0.001f);
            float left = Distance(figure.Position(), end);
            for (int frame = 0; frame < 40; ++frame) {
                Turn(Frame);
                const float now = Distance(figure.Position(), end);
                EXPECT_LE(now, left);
                EXPECT_GT(now, left - 0.8f);
                left = now;
            }
            EXPECT_EQ(figure.Position(), root.Position());
        }
    }
}

TEST_F(PlayerControllersTest, ASeatThatIsClearedAtOnceHoldsNobody) {
    LocalPlayerController& player = Enter();
    AddSeat("bench", {5, 1, 5});
    Turn(0, 3);
    const auto setOccupied = [&](bool isOccupied) {
        const auto pair =
            Entities::Messages::SlotMessage::CreatePair(EntityId("bench"), player.Entity()->Id(), isOccupied);
        player.Entity()->GetComponent<OccupantComponent>()->Execute(*pair.Occupy);
    };
    // Two frames later, the player has found the seat, but has not sat down yet.
    setOccupied(true);
    Turn(0, 2);
    setOccupied(false);
    Turn(0, 3);
    EXPECT_FALSE(IsSeated(player));
    setOccupied(true);
    setOccupied(false);
    Turn(0, 5);
    EXPECT_FALSE(IsSeated(player));
    EXPECT_FALSE(player.Root()->Parent());
}

TEST_F(PlayerControllersTest, APlayerWhoIsSeatedOnSomethingWithoutASeatStaysFree) {
    LocalPlayerController& player = Enter();
    Entities->Dispatcher().Dispatch(
        Entities::Messages::SlotMessage::CreatePair(EntityId("spawn"), player.Entity()->Id(), true).Occupy);
    Turn(Frame, 5);
    EXPECT_FALSE(IsSeated(player));
    Await(player.TeleportTo({10, 0, 10}, Axis::Right));
    EXPECT_EQ(player.Root()->Transform().Position(), Vector3(10, 0, 10));
    const auto input = Utils::ServiceLocator::Get<InputSystem::InputManager>();
    EXPECT_TRUE(input->BaseInputActions().AvatarControls().Jump().IsEnabled());
}

TEST_F(PlayerControllersTest, ATeleportFromASeatWaitsForTheServer) {
    LocalPlayerController& player = Enter();
    AddSeat("bench", {5, 1, 5});
    Turn(0, 3);
    Sit(player, "bench");
    Await(player.TeleportTo({10, 0, 10}, Axis::Right));
    EXPECT_EQ(player.Root()->Transform().Position(), Vector3(10, 0, 10));
    EXPECT_NEAR(player.Root()->Transform().Euler().y, 90, 0.01f);

    SceneNode& pit = NewNode("Pit");
    pit.Transform().SetPosition({30, 0, 0});
    auto& trigger = pit.Add<SphereCollider>();
    trigger.SetRadius(2);
    trigger.SetTrigger(true);
    pit.Add<Player::WorldRespawner>();
    Players->TeleportLocalPlayerToPosition({30, 0, 0}, Axis::Forward);
    Turn(0.02, 4);
    EXPECT_LT(Length(player.Root()->Transform().Position()), 1) << "back at the spawn point";
}

TEST_F(PlayerControllersTest, ADriverSendsThePositionOfHisVehicle) {
    LocalPlayerController& player = Enter();
    // The server may get another position when the test has ended.
    const auto pose = std::make_shared<std::string>();
    Server.On("PPU", [pose](const LocalServer::ReceivedEvent& event) { *pose = event.Payload; });
    SceneNode& car = NewNode("Car");
    car.Transform().SetPosition({1, 2, 3});
    const auto place = Make<Entities::Components::TransformComponent>();
    player.Driving(place, car.Transform());
    TurnUntil([&] { return Server.Locked([&] { return pose->size() == 17; }); }, 0.02);
    EXPECT_EQ(pose->substr(1, 12), LocalServer::Wire::Number(0x3f800000) +
                                       LocalServer::Wire::Number(0x40000000) +
                                       LocalServer::Wire::Number(0x40400000));
    player.Driving(nullptr, nullptr);
    EXPECT_EQ(
        player.Entity()->GetComponent<Entities::Components::TransformComponent>()->Position(), Vector3(0));
}

TEST_F(PlayerControllersTest, ChatBalloonsOfOthersAreShownOnlyNearby) {
    LocalPlayerController& player = Enter();
    const Other bob = Join("bob");
    const RemotePlayerController& his = Meet(bob);
    const auto balloon = his.Root()->GetInChildren<ChatSystem::ChatBalloon>(Inactive::Included);
    const auto say = [&](Server::Generated::ChannelType channel) {
        Server::Generated::SendChatMessage line;
        line.set_channel(channel);
        line.set_message("two words");
        bob.Send("m", line);
        Settle();
        Settle();
    };
    his.Root()->Transform().SetPosition({23, 0, 0});
    say(Server::Generated::ROOM);
    EXPECT_FALSE(balloon->Node().IsActive());
    his.Root()->Transform().SetPosition({22, 0, 0});
    say(Server::Generated::ROOM);
    EXPECT_TRUE(balloon->Node().IsActive());
    EXPECT_EQ(balloon->_content->Text(), "two words");
    Turn(2.9);
    EXPECT_TRUE(balloon->Node().IsActive());
    Turn(0.2);
    EXPECT_FALSE(balloon->Node().IsActive());
    his.Root()->Transform().SetPosition({99, 0, 0});
    say(Server::Generated::LOCAL);
    EXPECT_TRUE(balloon->Node().IsActive());
    (void)player;
}

TEST_F(PlayerControllersTest, APlayerWhoDiesInAFightRevivesAfterAWhile) {
    LocalPlayerController& player = Enter();
    std::vector<std::string> events;
    const auto record = [&](const char* key) {
        Server.On(key, [&events, key](const LocalServer::ReceivedEvent&) { events.push_back(key); });
    };
    record("esehp");
    record("espde");
    record("esprs");
    const auto& module = *player.LocalShooterModule();
    const auto weapon = Make<ItemSystem::Weapon::WeaponItem>();
    player.LocalShooterModule()->StartShooterMode(weapon);
    Turn(Frame);
    EXPECT_EQ(Cameras->GetCurrentCamera(), player.CharacterController()->ShooterModeCamera());
    EXPECT_TRUE(player.CharacterView()->IsShooting());

    player.ApplyDamageReduction(0.2f);
    player.PlayerHealthModule()->ReceiveHit(25, EntityId("zombie"), {0, 0, 9});
    EXPECT_NEAR(player.PlayerHealthModule()->CurrentHealthPercent(), 0.8f, 0.001f);
    player.PlayerHealthModule()->ReceiveHit(500, EntityId("zombie"), {0, 0, 9});
    player.PlayerHealthModule()->ReceiveHit(500, EntityId("zombie"), {0, 0, 9});
    Turn(Frame);
    const Vector3 view = Cameras->GetCurrentCamera()->Transform().Position();
    EXPECT_NEAR(view.z, -8 + 1.5f, 0.5f) << "on the far side of the zombie";
    EXPECT_FALSE(Utils::ServiceLocator::Get<InputSystem::InputManager>()
            ->BaseInputActions()
            .AvatarControls()
            .Enabled());
    Turn(0.5, 9);
    EXPECT_EQ(player.PlayerHealthModule()->CurrentHealthPercent(), 1);
    EXPECT_EQ(Cameras->GetCurrentCamera(), player.CharacterController()->ShooterModeCamera());
    Settle();
    EXPECT_THAT(events, ElementsAre("esehp", "esehp", "espde", "esprs"));
    EXPECT_TRUE(module.IsOnShooterMode());
    player.LocalShooterModule()->LeaveShooterMode();
    EXPECT_EQ(Cameras->GetCurrentCamera(), player.CharacterController()->PlayerCamera());
}

TEST_F(PlayerControllersTest, AfterAChangeOfWeaponsWithinAFrameThePlayerAimsWithTheNewOne) {
    LocalPlayerController& player = Enter();
    const auto& shooter = player.LocalShooterModule();
    const auto weapon = Make<ItemSystem::Weapon::WeaponItem>();
    shooter->StartShooterMode(weapon);
    Turn(Frame, 90);
    shooter->LeaveShooterMode();
    EXPECT_FALSE(player.CharacterView()->IsShooting());
    shooter->StartShooterMode(weapon);
    Turn(Frame, 2);
    EXPECT_TRUE(player.CharacterView()->IsShooting());
}

TEST_F(PlayerControllersTest, TheHealthOfOthersFollowsTheServer) {
    Enter();
    const Other bob = Join("bob");
    const RemotePlayerController& his = Meet(bob);
    const auto bar = his.PlayerHealthModule()->HealthBar();
    const auto renderer = bar->_renderer;
    TurnUntil([&] { return renderer->Size().x == 1; });
    EXPECT_FALSE(bar->Node().IsActive());
    Server::Generated::EnemyHitPlayerMessage hit;
    hit.set_damage(40);
    bob.Send("esehp", hit);
    TurnUntil([&] { return std::abs(renderer->Size().x - 0.6f) < 0.001f; });
    EXPECT_TRUE(bar->Node().IsActive());
    const auto animator = his.CharacterView()->Animator();
    hit.set_damage(100);
    bob.Send("esehp", hit);
    TurnUntil([&] { return animator->GetBool(Animator::Hash("Dead")); });
    EXPECT_FALSE(bar->Node().IsActive()) << "It would hang in the air.";
    bob.Server->SendRoomMessage("esprs", {}, Gravelwing::Delivery::Reliable);
    TurnUntil([&] { return !animator->GetBool(Animator::Hash("Dead")); });
    hit.set_damage(40);
    bob.Send("esehp", hit);
    TurnUntil([&] { return bar->Node().IsActive(); });
    Await(bob.Server->SendRequest<Server::Generated::ChangeRoomResponse>(
        "cr", Server::Generated::ChangeRoomRequest()));
    TurnUntil([&] { return !bar; });
    const auto next = Meet(bob).PlayerHealthModule()->HealthBar()->_renderer;
    TurnUntil([&] { return next->Size().x == 1; });
}

TEST_F(PlayerControllersTest, OthersMoveSmoothlyDespiteLateAndLostDatagrams) {
    Enter();
    const LocalServer::Venue place{{{-8, 0, -8}, {8, 0, -8}, {0, 0, 9}}, {}};
    LocalServer::SimulatedPlayer other(Server.TcpPort(), Server.UdpPort(), place, 5);
    PlayerRef player;
    int heard = 0;
    std::deque<Vector3> was;
    std::optional<Vector3> last;
    // Frames since he came.
    int onFoot = 0;
    int still = 0;
    for (int frame = 0; frame < 60 * 60; ++frame) {
        other.Update(Clock::RealTime());
        const bool isNew = other.IsInWorld() && !player;
        if (!other.IsInWorld() || isNew) {
            // The server is not as fast as this clock.
            player = Players->TryGet(Server::DataStructures::UserId(other.UserId()));
            heard = other.SentPoses();
            Turn(isNew || frame == 0 ? 0 : Frame);
            if (player)
                player->Entity()
                    ->GetComponent<Entities::Components::TransformComponent>()
                    ->AnythingChanged()
                    .Subscribe([&heard](const Counted&) { ++heard; });
            was.clear();
            last.reset();
            onFoot = 0;
            continue;
        }
        TurnUntil([&] { return heard >= other.SentPoses(); });
        const auto& pose = other.CurrentPose().Place;
        was.push_back({pose.X, pose.Y, pose.Z});
        if (was.size() > 30)
            was.pop_front();
        Turn(Frame);
        const Vector3 shown = player->Root()->Transform().Position();
        if (++onFoot > 60) {
            // The shown place is a third of a second late, and a little more for delayed datagrams.
            float nearest = 1000;
            for (const Vector3& there : was)
                nearest = std::min(nearest, Distance(there, shown));
            EXPECT_LT(nearest, 1) << frame;
            if (last) {
                const float way = Distance(*last, shown);
                // If the first datagram after a rest is lost, he is some steps ahead in the next one.
                EXPECT_LT(way, 1) << "a jump in frame " << frame;
                const bool moves =
                    Distance(was.front(), was[10]) > 0.5f && Distance(was[10], was.back()) > 0.5f;
                still = moves && way < 0.001f ? still + 1 : 0;
                EXPECT_LT(still, 30) << "a standstill in frame " << frame;
            }
        }
        last = shown;
        if (HasFailure())
            return;
    }
}
