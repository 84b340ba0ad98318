#include "session/features/EntityMovementFeature.h"
#include "session/features/GestureFeature.h"
#include "session/features/RoomChangeFeature.h"
#include "session/features/VehicleFeature.h"
#include "session/WorldServerTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities;
using Entities::Components::GestureComponent;
using Entities::Components::TransformComponent;
using Server::DataStructures::UserId;
using Server::Generated::RoomType;

namespace {

class RoomsTest : public WorldServerTest {
protected:
    static constexpr int Main = LocalServer::GameWorld::MainRoom;
};

TEST_F(RoomsTest, ALoginLeadsToTheUsersLatestDestination) {
    constexpr int Elsewhere = 7;
    const auto countsAre = [this](std::size_t main, std::size_t elsewhere) {
        return Server.UsersIn(Main).size() == main && Server.UsersIn(Elsewhere).size() == elsewhere;
    };
    World.SetDestination("bob", Elsewhere);
    const Client ana = Enter("ana");
    for (int login = 0; login < 2; ++login) {
        const Client bob = Enter("bob");
        EXPECT_TRUE(countsAre(1, 1));
        EXPECT_FALSE(bob.Players->PlayerAlreadyExists(UserId("ana")));
        Await(bob.Controller->Disconnect());
        TurnUntil([&] { return countsAre(1, 0); });
    }
    World.SetDestination("bob", Main);
    const Client bob = Enter("bob");
    EXPECT_TRUE(countsAre(2, 0));
    TurnUntil([&] { return ana.Players->PlayerAlreadyExists(UserId("bob")); });
}

TEST_F(RoomsTest, ANewLoginTakesTheAvatarsPlaceFromTheUsersFormerConnection) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    TurnUntil([&] { return ana.Players->PlayerAlreadyExists(UserId("bob")); });
    const EntityId former = AvatarOf("bob");
    const Client returned = Enter("bob");
    TurnUntil([&] { return ana.Entities->TryGet(AvatarOf("bob")) && !ana.Entities->TryGet(former); });
    EXPECT_TRUE(ana.Players->PlayerAlreadyExists(UserId("bob")));
    EXPECT_EQ(Server.UsersIn(Main).size(), 2u);
    TurnUntil([&] { return !bob.Controller->Connection(); });
}

TEST_F(RoomsTest, AnUnknownTypeOfRoomLeadsNowhere) {
    const Client ana = Enter("ana");
    for (const int type : {-1, 2, LocalServer::Rooms::RoomsPerServer})
        EXPECT_THROW((void)Await(ana.Server().RoomChange->ChangeRoom(static_cast<RoomType>(type))),
            RoomChange::Exceptions::RoomChangeException);
    EXPECT_EQ(Server.UsersIn(Main).size(), 1u);
}

TEST_F(RoomsTest, WhoeverArrivesAsOneSetsOffDoesNotComeAlong) {
    const Client ana = Enter("ana");
    // Keeps the announcement waiting until she has set off.
    ana.Entities->Dispatcher().SetPaused(true);
    bool isAnnounced = false;
    ana.Controller->Connection()->Server()->OnRoomMessage("aj", {[&](const Bytes&) { isAnnounced = true; }});
    Enter("bob");
    TurnUntil([&] { return isAnnounced; });
    ana.Entities->SetBetweenRooms(true);
    ana.Entities->Dispatcher().SetPaused(false);
    Turn(0.02, 5);
    EXPECT_FALSE(ana.Players->PlayerAlreadyExists(UserId("bob")));
}

TEST_F(RoomsTest, AServerNeedNotSayThatThePlayerHasLeftTheFormerRoom) {
    const Client ana = Enter("ana");
    ana.Entities->SetBetweenRooms(true);
    Server.UserOf(1).Send(LocalServer::Wire::JoinedRoom(Main, {}));
    TurnUntil([&] { return !ana.Entities->IsBetweenRooms(); });
}

TEST_F(RoomsTest, AVehicleStaysWhenItsOwnerReturnsToTheSameRoom) {
    const Client ana = Enter("ana");
    ana.Server().Vehicle->SendSpawnVehicle({0, 255, 0}, 600'001, {1, 0, 2}, {0, 45, 0});
    TurnUntil([&] { return World.HasEntity("entity-1-"); });
    Await(ana.Server().RoomChange->ChangeRoom(RoomType::MAIN));
    EXPECT_TRUE(World.HasEntity("entity-1-"));
    Await(ana.Server().RoomChange->ChangeRoom(RoomType::NIGHT_CLUB));
    EXPECT_FALSE(World.HasEntity("entity-1-"));
}

TEST_F(RoomsTest, APlayerIsNotSeenWhereHeStoodInTheFormerRoom) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const EntityId avatar = AvatarOf("ana");
    TurnUntil([&] { return bob.Players->PlayerAlreadyExists(UserId("ana")); });
    const auto place = ana.Find<TransformComponent>(avatar);
    place->Apply(*ana.Entities, {Vector3(1, 2, 3), Vector3(), std::uint8_t(5)});
    TurnUntil([&] {
        // Datagrams may be lost.
        ana.Server().Movement->SendLocalPlayerState(*place);
        return bob.Find<TransformComponent>(avatar)->Position() == Vector3(1, 2, 3);
    });

    for (const Client& client : {ana, bob})
        Await(client.Server().RoomChange->ChangeRoom(RoomType::NIGHT_CLUB));
    TurnUntil([&] { return bob.Players->PlayerAlreadyExists(UserId("ana")); });
    // What the server has said of her when he arrived comes before her next gesture.
    constexpr int Gesture = 200'011;
    ana.Server().Gesture->SendGestureUpdate(Gesture);
    TurnUntil([&] { return bob.Find<GestureComponent>(avatar)->CurrentGesture() == Gesture; });
    EXPECT_EQ(bob.Find<TransformComponent>(avatar)->Position(), Vector3());
}

TEST_F(RoomsTest, PositionsOfPlayersWhoHaveLeftAreNotSent) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const EntityId avatar = AvatarOf("ana");
    const auto registerEntity = [&](const EntityId& id) {
        bob.Entities->RegisterEntity(id, EntitySystem::Components{Make<TransformComponent>()});
    };
    const EntityId ball("ball");
    registerEntity(ball);
    TurnUntil([&] { return bob.Players->PlayerAlreadyExists(UserId("ana")); });

    Server.SetTickInterval({});
    const auto place = ana.Find<TransformComponent>(avatar);
    place->Apply(*ana.Entities, {Vector3(1, 2, 3), Vector3(), std::uint8_t(5)});
    TurnUntil([&] {
        // Datagrams may be lost.
        ana.Server().Movement->SendLocalPlayerState(*place);
        ana.Server().Movement->SendEntityState(ball, *place);
        return World.HasEntity("ball");
    });
    Await(ana.Controller->Disconnect());
    TurnUntil([&] { return !bob.Players->PlayerAlreadyExists(UserId("ana")); });
    Server.Tick();
    TurnUntil([&] { return bob.Find<TransformComponent>(ball)->Position() == Vector3(1, 2, 3); });

    // A client keeps updates of an unknown entity until the entity is registered. None may have come.
    registerEntity(avatar);
    Turn();
    EXPECT_EQ(bob.Find<TransformComponent>(avatar)->Position(), Vector3());
}

}
