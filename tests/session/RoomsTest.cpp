#include "session/WorldServerTest.h"

#include "localserver/Rooms.h"
#include "session/features/RoomChangeFeature.h"
#include "session/features/VehicleFeature.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Server::DataStructures::UserId;
using Server::Generated::RoomType;

namespace {

class RoomsTest : public WorldServerTest {
protected:
    static constexpr int Main = LocalServer::GameWorld::MainRoom;
};

TEST_F(RoomsTest, ALoginLeadsWhereTheUserWasSentLast) {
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

TEST_F(RoomsTest, AVehicleStaysForWhoeverComesRightBackIntoTheRoom) {
    const Client ana = Enter("ana");
    ana.Server().Vehicle->SendSpawnVehicle({0, 255, 0}, 600'001, {1, 0, 2}, {0, 45, 0});
    TurnUntil([&] { return World.Knows("entity-1-"); });
    Await(ana.Server().RoomChange->ChangeRoom(RoomType::MAIN));
    EXPECT_TRUE(World.Knows("entity-1-"));
    Await(ana.Server().RoomChange->ChangeRoom(RoomType::NIGHT_CLUB));
    EXPECT_FALSE(World.Knows("entity-1-"));
}

}
